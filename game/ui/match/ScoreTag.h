#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
class Shape;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct GoalEventArgs;
struct NewServeEventArgs;

/// A tag below the score board: what the next point can decide, "Match point", and what the last one has, "Game: Ann".
/// Who has won the match stands large below the athlete. Close-ups hide neither.
class ScoreTag final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void OnNewServe(const NewServeEventArgs& args);
    void OnGoal(const GoalEventArgs& args);
    void OnMatchEndTransition();
    void Show(const std::string& text, const char* fill, const char* ink);
    void Hide() { _isShown = false; }
    void HideAll();
    Routine TellWinner(std::string text, bool isOwn);

    Ref<Shape> _tag;
    Ref<Label> _text;
    Ref<Label> _winner;
    bool _isShown = false;
};

} // namespace Orvanne::Kestrune
