/*
 * Keeps the names, points and serve marks of the board at the court in step with the match. The
 * introduction fills it from the match data; after that, events from the judge or a replay bring
 * the score, and the judge supplies the names and the way of counting. The handlers share
 * ShowNames, ShowScore and ShowServer, which write the whole state, so a repeated event does no
 * harm.
 */
#include "game/ui/match/TiebreakScoreboard.h"

#include "engine/graphics/TextRenderer.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/replay/AnimationReplayController.h"
#include "game/scene/EnviromentController.h"
#include "game/terms/MatchTypes.h"
#include "game/ui/match/ScoreView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TiebreakScoreboard> tiebreakScoreboardType;

// Text and Apply belong together, so the board's lines are changed through here.
void Write(TextRenderer& line, const std::string& text)
{
    line.Text = text;
    line.Apply();
}

} // namespace

void TiebreakScoreboard::Describe(Fields& fields)
{
    using Me = TiebreakScoreboard;
    fields("PlayerName", &Me::_playerName)("OpponentName", &Me::_opponentName)("PlayerScore", &Me::_playerScore);
    fields("OpponentScore", &Me::_opponentScore)("PlayerServes", &Me::_playerServes)("OpponentServes",
                                                                                     &Me::_opponentServes);
    fields.FindByName();
}

void TiebreakScoreboard::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &TiebreakScoreboard::OnPreMatch);
    Listen(Judge::MatchStarted, &TiebreakScoreboard::OnMatchStart);
    Listen(Judge::MatchRestarted, &TiebreakScoreboard::OnMatchStart);
    Listen(Judge::GoalScored, &TiebreakScoreboard::OnGoal);
    Listen(Judge::NewServeStarted, &TiebreakScoreboard::OnNewServe);
    Listen(AnimationReplayController::AnimationReplayScoreUpdated, &TiebreakScoreboard::OnReplayScore);
    // A board enabled in the middle of a match has missed the start event and catches up at once.
    // Otherwise the serve marks go out and the texts stay as they are.
    if (const Judge* judge = Grid::JDG(); judge && judge->IsMatchPlaying()) {
        OnMatchStart();
    } else {
        ShowServer(PlayerCourtSides::None);
    }
}

/// While both are introduced: the judge still knows the last match.
void TiebreakScoreboard::OnPreMatch(const MatchInfo& match)
{
    // Either side's data may be absent; its name is then left blank.
    Write(*_playerName, match.PlayerData ? match.PlayerData->Name : std::string());
    Write(*_opponentName, match.OpponentData ? match.OpponentData->Name : std::string());
    Write(*_playerScore, IsLesson(match.Type) ? "" : "0");
    Write(*_opponentScore, IsLesson(match.Type) ? "" : "0");
    ShowServer(PlayerCourtSides::None);
}

void TiebreakScoreboard::OnMatchStart()
{
    const Judge* judge = Grid::JDG();
    ShowNames();
    // Without a judge a default Score is shown.
    ShowScore(judge ? judge->Score() : Score());
    ShowServer(judge && judge->IsMatchPlaying() ? judge->ServeSide() : PlayerCourtSides::None);
}

// A side without a character gets an empty name, which also wipes the one from before.
void TiebreakScoreboard::ShowNames()
{
    const Judge* judge = Grid::JDG();
    auto nameOf = [&](PlayerCourtSides side) {
        Character* character = judge ? judge->GetCharacter(side) : nullptr;
        return character ? character->Name() : std::string();
    };
    Write(*_playerName, nameOf(PlayerCourtSides::BottomPlayer));
    Write(*_opponentName, nameOf(PlayerCourtSides::TopPlayer));
}

void TiebreakScoreboard::OnGoal(const GoalEventArgs& args)
{
    ShowScore(args.Score);
    // After the match ball no serve follows, so both marks go out. After other points the marks
    // wait for OnNewServe.
    if (args.IsMatchBall) {
        ShowServer(PlayerCourtSides::None);
    }
}

void TiebreakScoreboard::OnNewServe(const NewServeEventArgs& args)
{
    ShowScore(args.Score);
    ShowServer(args.ServeSide);
}

void TiebreakScoreboard::OnReplayScore(const AnimationReplayScoreEventArgs& args)
{
    // The names are read again with each score of a replay, from the characters that the judge has
    // at that time.
    ShowNames();
    ShowScore(args.Score);
}

// At most one mark is meant to be lit; callers pass None to put out both.
void TiebreakScoreboard::ShowServer(PlayerCourtSides side)
{
    _playerServes->SetActive(IsBottom(side));
    _opponentServes->SetActive(IsTop(side));
}

void TiebreakScoreboard::ShowScore(const Score& score)
{
    const Judge* judge = Grid::JDG();
    if (judge && IsLesson(judge->CurrentAndLastMatchType())) { // nobody counts there
        Write(*_playerScore, "");
        Write(*_opponentScore, "");
        return;
    }
    // Plain numbers are used in a tiebreak and also when there is no judge to ask. Otherwise the
    // points become the words of a tennis game.
    bool isTiebreak = !judge || judge->IsTiebreakOnlyMacth() || judge->MatchPhase() == MatchPhaseType::Tiebreak;
    int own = score.PointBottomPlayerScore;
    int other = score.PointTopPlayerScore;
    // The word for one side depends on the other's points too, so GameWord takes the side's own
    // points first and the two calls swap them. In a tiebreak 7 and 5 are simply written as they
    // are.
    Write(*_playerScore, isTiebreak ? std::to_string(own) : ScoreView::GameWord(own, other));
    Write(*_opponentScore, isTiebreak ? std::to_string(other) : ScoreView::GameWord(other, own));
}

} // namespace Orvanne::Kestrune
