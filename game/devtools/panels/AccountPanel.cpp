/*
 * Lists the player's identity, linked services, cloud entries, server and profile as rows of a
 * developer panel, and lets a developer change some of them. `List` shows and acts in one pass: a
 * plain `Button` returns whether it was pressed, so its action stands right beside it, while
 * switches and `LogOut` are handed over as callbacks. The longer actions are static tasks that
 * don't touch the panel; only `_profile` is kept between passes.
 */
#include "game/backend/BackendManager.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/Global.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/social/DynamicLinksService.h"
#include "game/ui/meta/MessageBox.h"
#include "services/CloudKeyValueStorage.h"
#include "services/ISharingService.h"
#include "services/cloud/CloudClient.h"

namespace Orvanne::Kestrune {
namespace {

// As `LoginProfiles` reads them on every device of the player.
constexpr const char* CloudUserKey = "profile_user";
constexpr const char* IsLocalKey = "profile_local";

/// Who the player is for the server and for other services, and what is stored of him.
class AccountPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        // There may be no session yet. The two branches differ in type, so the result can be a
        // temporary, which the const reference keeps alive until `List` ends.
        const std::optional<ProfileInfo>& profile = Grid::SEC() ? Grid::SEC()->CurrentProfile() : std::nullopt;
        const CloudUser* user = CloudClient::Current().CurrentUser();
        rows.Value("Logged in by", profile ? profile->ToString() : "–");
        rows.Value("Called there", user ? user->Name : "–");
        rows.Group("Other services");
        for (const char* service : {"gpgames", "apple", "facebook", "gamecenter", "steam", "xboxid"}) {
            if (Grid::Backend().IsAuthTypeSupported(service)) {
                // `service` points to a literal and is captured by value, so the callback may run
                // after the loop. `Link` takes its own `std::string`, which lasts across its
                // waits.
                rows.Switch(service, Grid::Backend().IsLinked(service),
                            [service](bool isLinked) { return Link(service, isLinked); });
            }
        }
        CloudKeyValueStorage& cloud = CloudKeyValueStorage::Current();
        rows.Group("On his other devices");
        if (cloud.IsSupported()) {
            rows.Value("He is", cloud.GetString(CloudUserKey, "–"));
            // The button comes first in the condition, so its row is there even without a user;
            // pressing it then does nothing. The cast to `void` further down gives both branches
            // of the conditional one type.
            rows.Button("He is this one") && user ? cloud.SetString(CloudUserKey, user->Name) : void();
            rows.Button("Forget him") ? cloud.RemoveKey(CloudUserKey) : void();
            rows.Switch("This device has its own player", cloud.GetBool(IsLocalKey, false),
                        [&](bool isLocal) { cloud.SetBool(IsLocalKey, isLocal); });
            rows.Button("Exchange it now") ? void(cloud.Sync()) : void();
        } else {
            rows.Lines("Nothing follows him there.");
        }
        rows.Group("Account");
        // Here the order is the other way round: without the means to invite, the button isn't
        // even listed.
        if (DynamicLinksService::CanInvite() && rows.Button("Invite somebody")) {
            ISharingService::Current().Share("I want to invite you", DynamicLinksService::GetInviteLink());
        }
        if (IsInClub(rows)) {
            rows.Button("Log out", LogOut);
            if (rows.Button("Begin as on a new device")) {
                MessageBox::Show("A new device", "All settings of this device will be gone.", MessageBoxButtons::YesNo,
                                 [] { Forget(); });
            }
        }
        rows.Group("Server");
        const ServerInfo& server = *BackendManager::GetServerInfo(BackendManager::CurrentServerId());
        rows.Value(server.Name, server.ServerURL);
        rows.Value("Configuration", server.ConfigURL());
        rows.Value("Version", Global::VERSION);
        rows.Group("Profile");
        // A press is seen in one pass only, so the text is kept in the member and shown in later
        // ones. It is a snapshot and changes only with the next press.
        rows.Button("Read it") ? void(_profile = Player().Write().Write()) : void();
        rows.Lines(_profile);
    }

    static Task<> Link(std::string service, bool isLinked)
    {
        if (!isLinked) {
            Task<> unlinking = Grid::Backend().UnlinkAsync(service);
            co_await unlinking;
            co_return;
        }
        Task<ErrorCode> linking = Grid::Backend().LinkAsync(service);
        ErrorCode code = co_await linking;
        // A failed link is thrown, so that it reaches whoever awaits the task instead of passing
        // for success.
        if (code != ErrorCode::NoError) {
            throw BackendException(code, EnumName(code));
        }
    }

    static Task<> LogOut()
    {
        // The logout has to finish before the game loads again, or the load could still meet the
        // old session.
        Task<> leaving = Grid::SEC()->Logout();
        co_await leaving;
        Grid::SEC()->LoadGame();
    }

    static Task<> Forget()
    {
        // The cleared settings are saved before the logout, so they are gone even if that fails.
        // Unlike `LogOut`, this then starts on the server of `ProdServerId`, whichever was in use
        // before.
        UserPreferences::Clear();
        UserPreferences::Save();
        Task<> leaving = Grid::SEC()->Logout();
        co_await leaving;
        Grid::SEC()->StartWithAutoLogin(BackendManager::ProdServerId);
    }

    std::string _profile;
};

// Nothing else here names the panel: constructing this object at program start makes it known
// under these two titles.
const DeveloperPanelType<AccountPanel> accountPanelType("Server", "Account");

} // namespace
} // namespace Orvanne::Kestrune
