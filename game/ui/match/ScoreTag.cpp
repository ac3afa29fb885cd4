/*
 * Shows what is at stake or was just won on a small tag, and the winner of the match in a text of
 * its own. Events from the judge set the tag's words and colours through Show or clear a flag
 * through Hide, and Frame moves the alpha towards that flag, so the old words stay readable while
 * the tag fades. The winner's text is driven by a routine instead, which waits and then lets it
 * spring up.
 */
#include "game/ui/match/ScoreTag.h"

#include "engine/data/Palette.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/core/Grid.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchOffers.h"
#include "game/replay/AnimationReplayController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ScoreTag> scoreTagType;
constexpr float FadeSpeed = 5.0f;

} // namespace

void ScoreTag::Describe(Fields& fields)
{
    fields("Tag", &ScoreTag::_tag)("Text", &ScoreTag::_text)("Winner", &ScoreTag::_winner);
    fields.FindByName();
}

void ScoreTag::Enabled()
{
    Listen(Judge::NewServeStarted, &ScoreTag::OnNewServe);
    Listen(Judge::GoalScored, &ScoreTag::OnGoal);
    Listen(Judge::MatchEndTransition_e, &ScoreTag::OnMatchEndTransition);
    Listen(Judge::MatchStarted, &ScoreTag::HideAll);
    Listen(AnimationReplayController::AnimationReplayScoreUpdated, &ScoreTag::Hide);
    HideAll();
}

void ScoreTag::HideAll()
{
    Hide();
    // A TellWinner that is still waiting would otherwise bring the winner back after the alpha is
    // cleared.
    StopAllRoutines();
    _tag->Element().Look.alpha = 0.0f;
    _winner->Element().Look.alpha = 0.0f;
}

void ScoreTag::OnNewServe(const NewServeEventArgs& args)
{
    if (args.PreServeAnnouncement == PreServeAnnouncementType::None) {
        Hide();
        return;
    }
    PlayerCourtSides leader = args.Score.PointBottomPlayerScore > args.Score.PointTopPlayerScore
                                  ? PlayerCourtSides::BottomPlayer
                                  : PlayerCourtSides::TopPlayer;
    // A game point for the one who does not serve is a break point: the bottom player leads 3 to 1
    // while the top one serves. A match point keeps its own name, whoever serves.
    bool isBreakPoint = args.PreServeAnnouncement == PreServeAnnouncementType::GamePoint && leader != args.ServeSide;
    bool isMatchPoint = args.PreServeAnnouncement == PreServeAnnouncementType::MatchPoint;
    Show(isBreakPoint ? LocalizationManager::Text("match.preserve.breakpoint")
                      : MatchLogicType::GetAnnouncementAsString(args.PreServeAnnouncement),
         isMatchPoint ? "ball" : "night", isMatchPoint ? "ink" : "white");
}

void ScoreTag::OnGoal(const GoalEventArgs& args)
{
    // A fault has decided nothing: what was at stake still is.
    if (args.GoalOfPlayer == PlayerCourtSides::None) {
        return;
    }
    std::string won = Grid::JDG()->GetScoreAsString();
    // After the last ball the tag makes way, for OnMatchEndTransition tells the result.
    if (won.empty() || args.IsMatchBall) {
        Hide();
    } else {
        Show(won, "night", "white");
    }
}

void ScoreTag::OnMatchEndTransition()
{
    const Judge& judge = *Grid::JDG();
    // Text and side are read now and handed over by value, so the routine keeps them through its
    // wait whatever the score does.
    StartRoutine(TellWinner(judge.GetScoreAsString(), IsBottom(judge.MatchLogic().GetLeadingPlayer(judge.Score()))));
}

Routine ScoreTag::TellWinner(std::string text, bool isOwn)
{
    constexpr float untilTheNextShot = 0.9f;
    co_await RealSeconds(untilTheNextShot);
    _winner->SetText(text);
    _winner->SetColor(Palette::Get(isOwn ? "ball" : "white"));
    Box& box = _winner->Element();
    co_await Tween(0.3f, Ease::OutBack, [&box](float t) {
        // The text is opaque half way: t = 0.25 gives an alpha of 0.5 and a scale of 0.7. OutBack
        // runs past 1 before it settles, which lets the scale overshoot while Clamp01 holds the
        // alpha.
        box.Look.alpha = Clamp01(t * 2.0f);
        box.Look.scale = 0.6f + 0.4f * t;
    });
}

void ScoreTag::Show(const std::string& text, const char* fill, const char* ink)
{
    // Where the match shows no score the flag stays false, and the words are set without being
    // seen.
    _isShown = Grid::JDG()->Offers().IsScoreEnabled();
    _text->SetText(text);
    _text->SetColor(Palette::Get(ink));
    _tag->Fill = Palette::Get(fill);
}

void ScoreTag::Frame()
{
    float& alpha = _tag->Element().Look.alpha;
    // At a speed of 5 a full fade takes 0.2 seconds, in unscaled time.
    alpha = MoveTowards(alpha, _isShown ? 1.0f : 0.0f, FadeSpeed * Time::UnscaledDeltaTime());
}

} // namespace Orvanne::Kestrune
