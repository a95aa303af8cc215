#pragma once

#include "account/SocialRecords.h"
#include "account/VantorState.h"

namespace vantor {

// An outside account that another account than this device's is linked with. The player's games decide which of the two
// accounts stays: this device's, to which the link moves, or the other one, which this device adopts.
RaisingTask<ResolveDuplicateLoginResult> ChooseAccount(LoginBridge& bridge, LoginInfo other, bool isPlayerWaiting);

// "FACEBOOK" and whose it is, as the server knows it.
GetSocialIdParam SocialIdOf(const LoginBridge& bridge);

// Whoever has signed in with it is the account's owner from now on.
void NotePerson(const LoginBridge& bridge);
// Whether the account's owner is here: he signs in for that, unless he is. One that nobody has signed in to belongs to
// whoever plays.
RaisingTask<bool> HasOwnerSignedIn();

}  // namespace vantor
