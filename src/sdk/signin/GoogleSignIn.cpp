#include "sdk/signin/GoogleSignIn.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit GoogleKit{.name = "GoogleSignIn", .word = "googleSignIn", .version = GoogleSignIn::VERSION};

void GoogleSignIn::Authenticate(AuthenticateDelegate callback)
{
    GoogleKit.Run("Authenticate",
                  {GoogleKit.Listen("[GoogleSignInCallback] AuthenticateCallback: ", std::move(callback))});
}
} // namespace VelquorS
