#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class MatchInfo;

/// Introduces the opponent. A tap goes on.
class PreMatchScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    /// Ends when he has been seen long enough.
    Task<> Introduce(std::shared_ptr<MatchInfo> match);

private:
    void Skip() { _isSkipped = true; }

    Ref<Label> _name;
    Ref<Label> _rating;
    Ref<Label> _level;
    bool _isSkipped = false;
};

} // namespace Orvanne::Kestrune
