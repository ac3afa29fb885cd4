/*
 * Starts special matches and the free camera from inside the club. InviteCoach fills a match with
 * the player, the first coach and the player's arena; the developer match hands the result to the
 * duration window, while Race may still exchange the opponent before it starts the match itself.
 * Both work on one shared match object, so what InviteCoach sets is seen by whoever holds the
 * pointer.
 */
#include "game/cameras/FreeFlyCamera.h"
#include "game/competitions/LeagueOpponent.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/meta/MatchDurationWindow.h"

namespace Orvanne::Kestrune {
namespace {

/// Matches that no player can start.
class StartPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        // What follows dereferences Grid::SEC() and Grid::PLC(), so it has to stay behind this
        // check.
        if (!IsInClub(rows)) {
            return;
        }
        SessionController& session = *Grid::SEC();
        rows.Button("Free hits", [&] { session.StartFreeHitsMatch(); });
        if (rows.Button("A match against the coach")) {
            MatchDurationWindow::Show(InviteCoach(std::make_shared<MatchInfo>(), MatchTypes::Developer));
        }
        rows.Button("Against the coach, who plays like the player", [&] {
            // This comes before the start of the mirror match; keep the order.
            Commands::AddFreeMirrorTraining();
            session.StartMirrorMatch(Grid::PLC()->PlayerData(), GameData::Instance().Coaches.at(0));
        });
        // Both arms have to be void for the conditional to compile, hence the cast that discards
        // the result.
        rows.Button("The league's next match, when there is one") ? void(session.StartFastTestMatch()) : void();
        rows.Button("A race against the clock, and the league's next opponent", Race);
        rows.Slider("Degrees by which a pixel turns the camera", FreeFlyCamera::Degrees(), 0.02f, 0.5f);
        rows.Button("Fly with the camera") ? FreeFlyCamera::Begin() : void();
    }

    static Task<> Race()
    {
        auto match = std::make_shared<ESportsMatchInfo>();
        match->TimeLimit = 15.0f;
        match->BannerText = "Race";
        // The returned pointer can be ignored because the same object is filled in. Passing the
        // match's own type leaves the type as its constructor set it.
        InviteCoach(match, match->Type);
        // The coach is the opponent to fall back on: he stays when there is no current league or
        // it has no next fixture for this player.
        if (const auto& league = Player().CurrentLeague; league && league->GetNextFixture(Player().ID)) {
            Task<std::shared_ptr<PlayerData>> finding = FindNextLeagueOpponent();
            // The coroutine waits here, and the match starts only after the opponent has replaced
            // the coach.
            match->OpponentData = co_await finding;
        }
        Grid::SEC()->StartMatch(match);
    }

    static std::shared_ptr<MatchInfo> InviteCoach(std::shared_ptr<MatchInfo> match, MatchTypes type)
    {
        const std::shared_ptr<PlayerData>& player = Grid::PLC()->PlayerData();
        match->Type = type;
        // The match shares the player's data, while the coach gets data created from the player's
        // and the first entry of the table. An empty table makes at(0) throw.
        match->PlayerData = player;
        match->OpponentData = CharactersManager::CreateCoachData(*player, *GameData::Instance().Coaches.at(0), false);
        match->SetLocation(player->ActualArena());
        return match;
    }
};

const DeveloperPanelType<StartPanel> startPanelType("Match", "Start");

} // namespace
} // namespace Orvanne::Kestrune
