#pragma once

#include "game/backend/AbstractNetworkTask.h"
#include "game/backend/ProfileInfo.h"

namespace Orvanne::Kestrune {

/// Brings the player into his account when the game starts: by the session that still holds, by his service or
/// password, or into the installation's own account. The result is the profile of the one in which he is.
class LoginTask final : public AbstractNetworkTask<ProfileInfo>
{
public:
    static std::shared_ptr<LoginTask> Start(ProfileInfo profile);
    /// He is logged in by this name, and the session holds. Somebody else is logged out.
    static Task<bool> IsSessionActive(std::string login);

    /// He wanted another account, whose password is another one.
    bool IsPasswordRefused() const { return _isPasswordRefused; }

private:
    using Code = Kestrune::ErrorCode;

    Task<> Run(ProfileInfo profile);
    Task<Code> LogIn(ProfileInfo& profile);
    static Task<Code> LogInWithService(ProfileInfo& profile);
    Task<Code> LogInWithCredentials(ProfileInfo& profile);
    Task<Code> LogInToDefaultAccount(ProfileInfo& profile);
    Task<Code> LogInAs(std::string login, std::string password);
    Task<Code> SignUpAs(std::string login, std::string password);

    bool _isPasswordRefused = false;
    /// Why it went wrong last, for who looks after the server: "SSL certificate problem: …".
    std::string _reason;
};

} // namespace Orvanne::Kestrune
