#pragma once

// Before the first scene: who asks for consent here, and who hears of the answers.
void StartConsent();
