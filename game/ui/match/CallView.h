#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

struct GoalEventArgs;
struct NewServeEventArgs;

/// What the umpire calls, one word at a time: "Out", "Fault", "Match point".
class CallView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Enabled() override;
    void Frame() override;

private:
    void OnGoal(const GoalEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    void Call(const std::string& word, float seconds);

    Ref<Label> _word;
    float _duration = 0.0f;
    float _timeLeft = 0.0f;
};

} // namespace Orvanne::Kestrune
