#pragma once

namespace Orvanne::Kestrune {

enum class GameplayActionId;

/// How the player shows in his club what he can learn: states of `AthleteAnimations`, for `ClubPerson::ShowMove`.
namespace Demonstrations {

const char* Of(GameplayActionId action);

} // namespace Demonstrations
} // namespace Orvanne::Kestrune
