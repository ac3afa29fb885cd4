#include "game/devtools/DeveloperPanel.h"
#include "game/devtools/Tour.h"
#include "game/player/DeveloperCommands.h"

#include <limits>

namespace Orvanne::Kestrune {
namespace {

/// The game plays by itself, evening after evening: what goes wrong then stands in the log. In a match it is stopped
/// from the pause.
class AutoPlayPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        bool isRunning = _walk.IsRunning();
        if (!isRunning && !IsInClub(rows)) {
            return;
        }
        rows.Switch("League matches, one after the other", isRunning && !_isInTournaments,
                    [this](bool isOn) { isOn ? Begin(false) : End(); });
        rows.Switch("Every tournament of a year", isRunning && _isInTournaments,
                    [this](bool isOn) { isOn ? Begin(true) : End(); });
        if (_walk.IsRunning()) {
            rows.Value("Matches", _tour->MatchesPlayed());
            rows.Value("Now", _tour->Station());
        }
    }

    void Begin(bool isInTournaments)
    {
        constexpr int endless = std::numeric_limits<int>::max();
        constexpr int balls = 10'000; // a league's match takes one
        End();
        GoHome();
        Commands::DebugSetEnergy(balls);
        _isInTournaments = isInTournaments;
        _tour = std::make_unique<Tour>();
        _walk = RoutineRunner::StartRoutine(isInTournaments ? _tour->PlayTournaments(endless) : _tour->Play(endless));
    }
    void End()
    {
        _walk.Stop();
        _tour.reset();
    }

    std::unique_ptr<Tour> _tour;
    RoutineHandle _walk;
    bool _isInTournaments = false;
};

const DeveloperPanelType<AutoPlayPanel> autoPlayPanelType("Match", "By itself");

} // namespace
} // namespace Orvanne::Kestrune
