#pragma once

#include "foundation/Host.h"

// Makes the player known to the cloud service as a guest, unless it knows him already. False where that fails or there
// is no such service.
Task<bool> FirebaseAnonymousLogin();
