#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Routine.h"

namespace Orvanne::Kestrune {

class PlayerData;

/// Makes the `PictureView` beside it show how somebody looks in the social network, once that is loaded. Nothing for
/// whose player isn't linked to it.
class NetworkPicture final : public Component
{
public:
    void Show(const PlayerData& player);

    void Enabled() override;

private:
    Routine Load(std::string userId);

    std::string _userId;
    RoutineHandle _loading;
};

} // namespace Orvanne::Kestrune
