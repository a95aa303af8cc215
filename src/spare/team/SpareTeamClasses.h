/*
 * Declares the one call that registers the older team popups and widgets.
 */
#pragma once

void RegisterSpareTeam();
