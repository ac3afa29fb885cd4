#pragma once

#include "engine/graphics/Picture.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Routine.h"
#include "engine/runtime/Task.h"
#include "services/IBoardNetwork.h"

#include <array>
#include <optional>

namespace Orvanne::Kestrune {

class MatchInfo;

/// Boards on the wall around the court. They change while nobody looks: between two points, when the picture is dark.
class SponsorBoards final : public Component
{
public:
    void Enabled() override;

private:
    struct Board
    {
        std::optional<Task<std::optional<Picture>>> Next;
        std::optional<Picture> Shown;
    };

    void OnPreMatchState(MatchInfo& match);
    void OnAfterMatchState();
    void OnDark();
    Routine Change();
    /// None when there is no advert of that size.
    const Picture* Take(size_t place, int width, int height);

    std::shared_ptr<IBoardNetwork> _network;
    std::array<Board, 2> _boards;
    bool _isReplay = false;
    /// Who pays has heard what was seen in this match.
    bool _isTold = false;
    float _changeTime = 0.0f;
};

} // namespace Orvanne::Kestrune
