/*
 * Runs the two boost lessons on top of the serving lesson. The player has to take a boost before
 * play goes on, and a stroke is good only if the boost came into action since the last hit.
 * Prepare takes away his choice and starts to listen, then Introduce holds the match until he has
 * chosen again. From there OnBoostActivated raises _wasBoost, IsGood reads it, and OnHitBall
 * lowers it after every hit. The drop shot lesson keeps all this and adds a lit area and its own
 * words.
 */
#include "game/tutorial/lessons/BoostTutorialStep.h"

#include "game/ai/WallAI.h"
#include "game/match/ball/CourtAreas.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/HitBallEventArgs.h"
#include "game/scene/effects/CourtAreaHighlightController.h"
#include "game/tutorial/LessonCourt.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/ui/framework/Reach.h"

namespace Orvanne::Kestrune {

namespace {

const TutorialStepType<BoostTutorialStep> boostTutorialStepType;
const TutorialStepType<BoostDropShotTutorialStep> boostDropShotTutorialStepType;

BoostManager& Boosts()
{
    return *LessonCourt::Player().Object().Get<BoostManager>();
}

} // namespace

void BoostTutorialStep::Prepare()
{
    ServingLesson::Prepare();
    _wasBoost = false;
    Boosts().SelectBoost(nullptr); // he takes it himself
    Listen(Boosts().BoostActivated, &BoostTutorialStep::OnBoostActivated);
    WallAI& wall = LessonCourt::Wall();
    // The wall now plays to CustomShotPoint, which OnHitBall moves after every hit. The point
    // below serves only until the first one.
    wall.TargetShotPointType = WallAI::TargetShotPointsType::CustomPoint;
    wall.CustomShotPoint = {2.0f, 0.0f, -10.0f};
}

Routine BoostTutorialStep::Introduce()
{
    Routine words = ServingLesson::Introduce();
    co_await std::move(words);
    // Starts only when the words of the base are done, so the hand doesn't point while he is still
    // being talked to.
    Routine taking = TakeBoost();
    co_await std::move(taking);
}

/// The match stands still until he has one. The hand shows the button, then the card that it opens.
Routine BoostTutorialStep::TakeBoost()
{
    LessonTime still(0.0f);
    ShowHint("tutorial.hint.swipeboostshot");
    Ref<SceneObject> shown;
    // Looks again every frame, because the cards may open or close meanwhile: the first card when
    // they are found, else the button.
    while (!Boosts().Boost()) {
        const Box* cards = Reach::Find("Cards");
        const Box* next = cards ? cards->Object().Children().front()->Get<Box>() : Reach::Find("Chosen");
        // Points only when the target has changed, so the hand isn't started anew on each frame.
        if (next && shown.Get() != &next->Object()) {
            shown = next->Object();
            TutorialPointer::PointTo(*shown);
        }
        co_await NextFrame();
    }
    TutorialPointer::Hide();
    Hint_E.Invoke(Markup());
}

bool BoostTutorialStep::IsJudged(const HitBallEventArgs& hit) const
{
    return IsBottom(hit.ShotFromSide) && !hit.IsServeHit;
}

void BoostTutorialStep::OnHitBall(HitBallEventArgs& args)
{
    ServingLesson::OnHitBall(args);
    // Only after the base has handled the hit: whatever it asks of IsGood there still sees the
    // boost.
    _wasBoost = false;
    LessonCourt::Light().StopHighlightning();
    // Always to his forehand.
    constexpr float side = 1.5f;
    constexpr float widest = 3.7f;
    float player = LessonCourt::Player().RootTransform().Position().x;
    // A player at x = 1 gets the ball at 2.5. At x = 3 the sum would be 4.5, so it is held at 3.7.
    LessonCourt::Wall().CustomShotPoint = {std::min(player + side, widest), 0.0f, -10.0f};
}

void BoostTutorialStep::OnClosed(bool)
{
    LessonCourt::Light().StopHighlightning();
}

// Drop shots.

std::string BoostDropShotTutorialStep::HandHint() const
{
    return LessonCourt::Words("tutorial.hint.swipeshot.miss.noalert", "tutorial.hint.shot.miss.noalert",
                              "tutorial.match.setshotpoints.1.gamepad");
}

/// Only there it counts as one.
void BoostDropShotTutorialStep::OnHitBall(HitBallEventArgs& args)
{
    // The base puts out the light on every hit, so it has to run before the area is lit again.
    BoostTutorialStep::OnHitBall(args);
    const Area& near = CourtAreas::Current()->TopDownArea;
    Area& bright = CourtAreas::Current()->ModifiableArea;
    bright.ModifyArea(near.GetAreaBoxCenterPoint(), Area::AreaBoxPointType::Center,
                      {near.MaxX() - near.MinX(), 0.0f, near.MaxZ() - near.MinZ()});
    LessonCourt::Light().HiglightBoxArea(bright);
}

} // namespace Orvanne::Kestrune
