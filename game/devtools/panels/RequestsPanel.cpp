#include "game/backend/FileManager.h"
#include "game/backend/IBackend.h"
#include "game/backend/ProfileInfo.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/session/SessionController.h"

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
            rows.Button("Does it hold?", [this] { return Check(*Grid::SEC()->CurrentProfile()); });
            rows.Value("It does", _isValid);
        }
    }

    Task<> Check(ProfileInfo profile)
    {
        Task<bool> checking = Grid::Backend().CheckSessionAsync(std::move(profile));
        _isValid = co_await checking;
    }

    bool _isValid = false;
};

const DeveloperPanelType<RequestsPanel> requestsPanelType("Server", "Requests");

} // namespace
} // namespace Orvanne::Kestrune
