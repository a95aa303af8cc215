/*
 * Makes the live events' template classes known and creates the events themselves.
 */
#pragma once

void RegisterEvents();
void StartEvents();
