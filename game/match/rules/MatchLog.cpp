/*
 * Turns the state of a match into telemetry entries and hands them to the listeners of Written_E.
 * The kind of match gives the event name, the caller gives the code, and the rest is gathered into
 * one JSON text from the judge, its statistics and, for some kinds, the ratings. The overload for
 * a finished match picks the code and passes on to the general one.
 */
#include "game/match/rules/MatchLog.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Json.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/rules/IMatchPlayer.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"

namespace Orvanne::Kestrune {

namespace {

/// Empty for kinds that telemetry doesn't follow.
std::string_view EventOf(const Judge& judge)
{
    const MatchInfo& match = *judge.CurrentOrPreviousMatch();
    // Comes before the switch, which has no case for lessons: an ordinary lesson gets an empty
    // name and is not logged.
    if (IsLesson(match.Type) && match.TutorialType != TutorialType::Common) {
        return "challengeMatch";
    }
    switch (judge.CurrentAndLastMatchType()) {
    case MatchTypes::League:
        return "leagueMatch";
    case MatchTypes::Training:
        return "trainingMatch";
    case MatchTypes::Free:
        return "freeMatch";
    case MatchTypes::Server:
        return "serverMatch";
    case MatchTypes::Replay:
        return "replayMatch";
    case MatchTypes::Friendly:
        return "friendlyMatch";
    case MatchTypes::Quick:
        return "quickMatch";
    case MatchTypes::Tournament:
        return "tournamentMatch";
    case MatchTypes::ESports:
        return "eSportsMatch";
    default:
        return {};
    }
}

} // namespace

// Reads the score and statistics from the judge as they are now, so it has to be called before the
// next match replaces them.
void MatchLog::Write(const Judge& judge, std::string_view code, std::optional<PlayerCourtSides> winner,
                     const MatchRatings* ratings)
{
    std::string_view event = EventOf(judge);
    if (event.empty()) {
        return;
    }
    // Keys are written in the order they are added, so moving a line changes the text.
    JsonDictionary text;
    MatchTypes type = judge.CurrentAndLastMatchType();
    // Ratings passed for any other kind are ignored.
    if (ratings && (type == MatchTypes::Quick || type == MatchTypes::League)) {
        text["ELO0"] = ratings->OldRating + ratings->RatingReward;
        text["OldELO0"] = ratings->OldRating;
        text["ELO1"] = ratings->OpponentRating;
        text["OldELO1"] = ratings->OpponentOldRating;
    }
    const MatchInfo& match = *judge.CurrentOrPreviousMatch();
    if (match.Type == MatchTypes::Training) {
        text["t"] = EnumName(match.TrainingType);
    } else if (IsLesson(match.Type) && match.TutorialType != TutorialType::Common) {
        text["t"] = EnumName(match.TutorialType);
    }
    if (winner) {
        // Seen from the local player, who plays on the bottom side.
        text["r"] = IsBottom(*winner) ? "win" : "lose";
    }
    const IMatchPlayer* opponent = judge.GetPlayer(PlayerCourtSides::TopPlayer);
    const PlayerData* profile = opponent ? opponent->Profile() : nullptr;
    // The text "NULL" stands in when there is no opponent or he has no profile.
    text["ag"] = profile ? profile->ID : "NULL";
    text["s"] = judge.Score().ToString();

    const MatchStatisticsData& statistics = *judge.MatchStatistics();
    const MatchSideData& player = statistics.BottomPlayer;
    const std::pair<const char*, int> counts[] = {
        {"ser", statistics.TotalServeCount},
        {"bh", statistics.TotalBallHitsCount},
        {"to", statistics.TapCount},
        {"gdur", static_cast<int>(statistics.Duration)},
        {"swc", statistics.SwipeCount},
        {"sht", statistics.TapForShotCount},
        {"wc0", player.WinnersCount},
        {"np0", player.NetPoints},
        {"p0", player.Points},
        {"ace0", player.Aces},
        {"sc0", player.ServesCount},
        {"mss0", player.MissedServeShots},
        {"ls", player.LobShots},
        {"mr0", player.MissedRecovery},
        {"sr0", player.SuccessfulRecovery},
        {"asp0", player.AbsencedShotPoints},
    };
    for (auto [name, count] : counts) {
        text[name] = count;
    }
    // Present only when the match is over: true for "Quit", false for "Win" and "Lose". Entries
    // with other codes don't have the key.
    bool isEnd = code == "Win" || code == "Lose";
    if (isEnd || code == "Quit") {
        text["can"] = code == "Quit";
    }

    // The dictionary is moved from here, so nothing can be added to it afterwards.
    Entry entry{event, code, Json(std::move(text)).Write(), static_cast<int>(statistics.FullMatchDuration)};
    Written_E.Invoke(entry);
    // A decided match is told twice with the same text, first as "Win" or "Lose", then as "End". A
    // "Quit" is told once.
    if (isEnd) {
        entry.Code = "End";
        Written_E.Invoke(entry);
    }
}

void MatchLog::Write(const Judge& judge, const MatchEndEventArgs& result, const MatchRatings* ratings)
{
    // A forced stop goes before the winner, so a match left early is a "Quit" whoever won it. The
    // winner still goes into the text.
    std::string_view code = result.IsForceStop ? "Quit" : IsBottom(result.WinnerSide) ? "Win" : "Lose";
    Write(judge, code, result.WinnerSide, ratings);
}

} // namespace Orvanne::Kestrune
