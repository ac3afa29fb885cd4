#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
}

namespace Orvanne::Kestrune {

/// The crown of a premium member, with the time that he has left: `content/ui/pages/Membership.json`. A touch shows how
/// to stay one. Whoever has it calls `Refresh` when things change; others than members don't see it.
class PremiumMembershipTimerView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Refresh();
    void Frame() override;

private:
    void OnClicked();

    Ref<Label> _time;
    int64_t _shownSeconds = -1;
};

} // namespace Orvanne::Kestrune
