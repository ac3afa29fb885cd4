#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne::Kestrune {

class MatchInfo;

/// Writes what is played for on the wall beside it: the tournament with its emblem, the league, or an event's own text.
class TournamentLogoBanner final : public Component
{
public:
    void Enabled() override;

private:
    void OnPreMatchState(MatchInfo& match);
    void OnClubState();
};

} // namespace Orvanne::Kestrune
