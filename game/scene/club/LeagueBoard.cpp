/*
 * Keeps two lines of text on the club's board up to date and turns a touch on it into
 * LeagueBoardClicked. Created builds the area to touch, and Enabled then subscribes to its press,
 * to a change of language and to tournament updates. UpdateView works both lines out afresh from
 * the player's data, and Write shrinks them to the width of the board.
 */
#include "game/scene/club/LeagueBoard.h"

#include "engine/graphics/TextRenderer.h"
#include "engine/input/CapsuleCollider.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LeagueInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LeagueBoard> leagueBoardType;

constexpr float HeaderSize = 0.193f;
constexpr float OpponentSize = 0.443f;

} // namespace

void LeagueBoard::Describe(Fields& fields)
{
    fields("Header", &LeagueBoard::_header)("Opponent", &LeagueBoard::_opponent);
    fields.FindByName();
}

void LeagueBoard::Created()
{
    // From the ground up, as wide as the board.
    SceneObject& touch = SceneObject::Create("Touch", &Object());
    // Only x and z are taken from the board: it hangs at some height, while the area to touch has
    // its origin at height 0.
    Vector3 place = Transform().Position();
    touch.Transform().SetPosition({place.x, 0.0f, place.z});
    auto& collider = touch.Add<CapsuleCollider>();
    collider.SetRadius(1.1f);
    collider.SetHeight(2.8f);
    _touch = touch;
}

void LeagueBoard::Enabled()
{
    Listen(LocalizationManager::LanguageChanged, &LeagueBoard::UpdateView);
    Listen(PlayerController::TournamentUpdated, &LeagueBoard::UpdateView);
    // Needs the collider that Created has made, so _touch has to be set before this runs.
    Listen(_touch->Get<CapsuleCollider>()->Press_E, &LeagueBoard::OnPress);
}

/// As large as it fits.
void LeagueBoard::Write(TextRenderer& line, std::string text, float size)
{
    constexpr float width = 1.46f;
    // The width is taken as that of the text at size 1, so the board's width divided by it is the
    // largest size that fits. An opponent of width 5 gets 1.46 / 5 = 0.292 instead of 0.443; one
    // of width 2 could have 0.73 and keeps 0.443. It is measured before the text is moved away.
    float length = Font::Load(line.FontName)->Shape(text).width;
    line.Text = std::move(text);
    // The lower limit of 0.1 keeps an empty text from dividing by zero: 1.46 / 0.1 = 14.6, so the
    // given size wins.
    line.Size = std::min(size, width / std::max(length, 0.1f));
    line.Apply();
}

void LeagueBoard::UpdateView()
{
    // An event may come before there is a controller or a profile; the board then keeps what it
    // shows.
    if (!Grid::PLC() || !Grid::PLC()->PlayerData()) {
        return;
    }
    const PlayerData& player = Player();
    // A joined cup hides the league. Without either, or with all matches played, the fixture is
    // null: the header says "complete" and the opponent's line is emptied.
    bool isInCup = PlayerDataUtility::IsJoinedTournament(player);
    auto fixture = isInCup                ? PlayerDataUtility::GetNextTournamentFixture(player)
                   : player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID)
                                          : nullptr;
    std::string kind = isInCup ? "leagueboard.tournament." : "leagueboard.sprint.";
    std::string header = LocalizationManager::Text(kind + (fixture ? "nextopponent" : "complete"));
    std::string opponent;
    if (fixture && fixture->TopPlayer && !fixture->TopPlayer->Name.empty()) {
        opponent = fixture->TopPlayer->Name;
    } else if (fixture) {
        // The opponent isn't known by name yet: the line gives the match number instead, and the
        // header changes from "next opponent" to the name of the cup or league.
        opponent = LocalizationManager::Format("league.schedule.matchnumber.format", fixture->day);
        auto cup = PlayerDataUtility::GetActiveTournament(player, GameData::Instance());
        header = cup ? cup->Tournament->LocalizedName()
                     : BalanceOf(player, GameData::Instance()).GetLeagueByLevel(player.LeagueLevel)->LocalizedName();
    }
    Write(*_header, std::move(header), HeaderSize);
    Write(*_opponent, std::move(opponent), OpponentSize);
}

} // namespace Orvanne::Kestrune
