/*
 * Makes the game behave as if the server, the network or the device's storage failed. The rows set
 * flags and options that the parts concerned look after themselves, so the panel keeps no record
 * of what was switched on.
 */
#include "game/backend/BackendManager.h"
#include "game/competitions/RankingContainer.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/scene/EnviromentController.h"
#include "game/session/SessionController.h"

namespace Orvanne::Kestrune {
namespace {

/// What can go wrong on a player's device.
class FailuresPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        rows.Switch("First answers of the server get lost", BackendManager::IgnoresFirstAttempt(),
                    BackendManager::SetIgnoresFirstAttempt);
        rows.Switch("Rated matches wait for the server", BackendManager::Config().RequireInternetConnection,
                    BackendManager::SetRequireInternetConnection);
        // The two flags belong to the controller of the place, so they can be set only while there
        // is one.
        if (EnviromentController* place = Grid::ENV()) {
            rows.Switch("The device has no room for the next place", place->IsFailLoadSimulation);
            rows.Switch("Nor for the default arena", place->IsFailLoadDefaultSimulation);
        }
        rows.Switch("The server counts the rankings anew", RankingContainer::DebugMaintenance());
        // The whole game can be loaded anew from the club alone; the switches above do not need
        // it.
        if (IsInClub(rows)) {
            rows.Button("Load the game anew", [] { Grid::SEC()->ReloadGame(); });
        }
    }
};

const DeveloperPanelType<FailuresPanel> failuresPanelType("Device", "Failures");

} // namespace
} // namespace Orvanne::Kestrune
