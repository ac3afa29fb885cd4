/*
 * Shows the traffic with the server and sends it a few requests by hand. Check and Try are
 * coroutines that wait for the answer and put it into a member, which List shows in a later pass.
 * The last switch has clans answered by FakeBackend.
 */
#include "game/backend/FileManager.h"
#include "game/backend/IBackend.h"
#include "game/backend/OlderRequests.h"
#include "game/backend/ProfileInfo.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameConfig.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/session/SessionController.h"
#include "game/social/FakeBackend.h"

namespace Orvanne::Kestrune {
namespace {

/// What goes between the game and its server.
class RequestsPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        const IBackend& backend = Grid::Backend();
        const RequestMessage* last = backend.LastRequest();
        rows.Value("Asked last", last ? last->Type() : "–");
        rows.Value("An answer is awaited", backend.HasRunningRequest());
        rows.Group("On its way there");
        rows.Lines(FileManager::DumpUploadingFiles() + FileManager::DumpActiveOperations());
        rows.Group("Session");
        if (Grid::SEC() && Grid::SEC()->CurrentProfile()) {
            // The profile is copied into the coroutine's parameter, so the check does not depend
            // on the session keeping it.
            rows.Button("Does it hold?", [this] { return Check(*Grid::SEC()->CurrentProfile()); });
            // Says false until a first check has been answered; after that it shows the last
            // result, also while a new check is running.
            rows.Value("It does", _isValid);
        }
        rows.Group("Does it answer what no game asks?");
        const std::string& id = backend.PlayerId;
        // Built anew in each pass and gone when List returns. That is why Try takes its request by
        // value, while the button's callback may hold a reference only during the pass.
        const RequestMessage older[] = {GetQuickOpponentsRequest{}, PurchaseEnergyRequest{},
                                        FindPlayerByFacebookIdRequest{id}, PurchaseColorizerRequest{},
                                        WatchAdsRequest{GameConfig::AdvertisementOffers[0].Id}};
        for (const RequestMessage& request : older) {
            rows.Button(request.Type(), [&] { return Try(request); });
        }
        rows.Lines(_answer);
        rows.Group("In the server's place");
        rows.Switch("Clans are made up here, and forgotten with the next start", FakeBackend::IsAsked(),
                    FakeBackend::SetIsAsked);
    }

    Task<> Check(ProfileInfo profile)
    {
        Task<bool> checking = Grid::Backend().CheckSessionAsync(std::move(profile));
        _isValid = co_await checking;
    }

    Task<> Try(RequestMessage request)
    {
        auto asked = Grid::Backend().SendRequest(std::move(request), RequestStrategy::Silent);
        co_await asked;
        // Written only after the wait, so the former answer stays visible until then. The task is
        // kept in a variable because its envelope is read here twice.
        _answer = Format("{0} {1}", asked->Envelope().Status, asked->Envelope().ErrorMessage);
    }

    bool _isValid = false;
    std::string _answer;
};

const DeveloperPanelType<RequestsPanel> requestsPanelType("Server", "Requests");

} // namespace
} // namespace Orvanne::Kestrune
