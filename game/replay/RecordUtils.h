#pragma once

#include "game/replay/format/GameplayActions.h"

#include <algorithm>
#include <span>
#include <vector>

namespace Orvanne::Kestrune {

/// Frames of a recording, both ends included.
struct RecordRange
{
    int32_t StartFrame = 0;
    int32_t EndFrame = 0;

    int32_t Length() const { return EndFrame - StartFrame; }
    bool Contains(int32_t frame) const { return StartFrame <= frame && frame <= EndFrame; }
};

/// Lists of a recording: they are in the order of frames.
class RecordUtils
{
public:
    /// Steps in that many seconds.
    static int32_t TimeToFrameCount(float seconds);

    /// All of one frame.
    template <class Action>
    static std::span<const Action> At(const std::vector<Action>& actions, int32_t frame)
    {
        auto first = FirstFrom(actions, frame);
        auto last = first;
        while (last != actions.end() && last->FrameNumber == frame) {
            ++last;
        }
        return {actions.data() + (first - actions.begin()), static_cast<size_t>(last - first)};
    }
    /// The first at that frame or later.
    template <class Actions>
    static auto FirstFrom(Actions& actions, int32_t frame)
    {
        return std::lower_bound(actions.begin(), actions.end(), frame,
                                [](const auto& action, int32_t number) { return action.FrameNumber < number; });
    }
    /// The last one up to that frame; the first one when there is none, and none in an empty list.
    template <class Actions>
    static auto* GetNearestGameplayAction(Actions& actions, int32_t frame)
    {
        auto next = FirstFrom(actions, frame + 1);
        return actions.empty() ? nullptr : &*(next == actions.begin() ? next : next - 1);
    }

    /// Before those of the same frame.
    template <class Action>
    static void InsertGameplayAction(std::vector<Action>& actions, Action action)
    {
        auto place = FirstFrom(actions, action.FrameNumber);
        actions.insert(place, std::move(action));
    }
    /// Of each frame only the first stays.
    template <class Action>
    static void RemoveGameplayActionsWithithSimilarFrameNumber(std::vector<Action>& actions)
    {
        auto isSame = [](const Action& a, const Action& b) { return a.FrameNumber == b.FrameNumber; };
        actions.erase(std::unique(actions.begin(), actions.end(), isSame), actions.end());
    }

    // Cutting: what lies in one of the ranges moves together, the rest goes. Ranges are in order and don't overlap.

    template <class Action>
    static void CutActionRange(std::vector<Action>& actions, const std::vector<RecordRange>& ranges)
    {
        auto kept = actions.begin();
        for (Action& action : actions) {
            int32_t cut = 0;
            int32_t next = 0;
            for (const RecordRange& range : ranges) {
                cut += range.StartFrame - next;
                next = range.EndFrame + 1;
                if (range.Contains(action.FrameNumber)) {
                    action.ShiftFrameNumber(cut);
                    if (&*kept != &action) {
                        *kept = std::move(action);
                    }
                    ++kept;
                    break;
                }
            }
        }
        actions.erase(kept, actions.end());
    }
    /// Frames have their number by their place.
    template <class Frame>
    static void CutFramesRange(std::vector<Frame>& frames, const std::vector<RecordRange>& ranges)
    {
        auto kept = frames.begin();
        for (const RecordRange& range : ranges) {
            auto count = static_cast<int32_t>(frames.size());
            auto first = frames.begin() + std::clamp(range.StartFrame, 0, count);
            auto last = frames.begin() + std::clamp(range.EndFrame + 1, 0, count);
            if (first < last) {
                kept = kept == first ? last : std::move(first, last, kept);
            }
        }
        frames.erase(kept, frames.end());
    }
};

} // namespace Orvanne::Kestrune
