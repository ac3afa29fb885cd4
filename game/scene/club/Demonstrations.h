#pragma once

namespace Orvanne::Kestrune {

enum class GameplayActionId;
enum class SkillPointType;

/// How the player shows in his club what something is good for: states of `AthleteAnimations`, for
/// `ClubPerson::ShowMove`.
namespace Demonstrations {

const char* Of(SkillPointType skill);
const char* Of(GameplayActionId action);

} // namespace Demonstrations
} // namespace Orvanne::Kestrune
