#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/SceneDocument.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/PlayerCourtSides.h"

#include <optional>
#include <string>

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

struct AnimationReplayScoreEventArgs;
struct GoalEventArgs;
struct NewServeEventArgs;

/// Says in a word what has just happened, where it has happened: "Out", "Ace", "Your serve". Then, larger, whose point
/// it was. What is good for the player has the colour of a perfect swipe. One word at a time.
class SituationHintView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void LateFrame() override;

    /// For the player.
    enum class Situation
    {
        Good,
        Bad,
        Neutral
    };

private:
    struct Word
    {
        std::string text;
        Kestrune::SituationHintView::Situation situation;
        /// By whom, or on whose side.
        PlayerCourtSides side;
        float seconds;
        float pause = 0.0f;
        /// Where the ball came down: it is said there. Otherwise beside the player of that side.
        std::optional<Vector3> place = std::nullopt;
    };

    void OnNewServe(const NewServeEventArgs& args);
    void OnGoal(const GoalEventArgs& args);
    /// Of films: what was an error.
    void OnReplayScore(const AnimationReplayScoreEventArgs& args);
    void OnWinnerSide();
    void OnOpponentsFault();
    void HideAll();

    void Say(Word word);
    Routine Saying(Word word);
    void SayPoint(const std::string& text, Kestrune::SituationHintView::Situation situation);
    Routine SayingPoint();
    Routine FadingPoint(float pause);
    /// Where the ball came down; none when there is no ball.
    static std::optional<Vector3> Bounce();

    Ref<Label> _word;
    Ref<Label> _point;
    Vector3 _place;
    /// The corner of the word that stands at its place, as parts of its size.
    Vector2 _pivot;
    bool _isWordShown = false;
    bool _isAtBounce = false;
    RoutineHandle _saying;
    RoutineHandle _sayingPoint;
    bool _isPointShown = false;
};

} // namespace Orvanne::Kestrune
