#pragma once

#include "engine/runtime/Task.h"
#include "game/ui/framework/UIScreen.h"

namespace Orvanne::Kestrune {

class Character;
class MatchInfo;
class PlayerAnnounceView;
class PlayerData;

/// Introduces both players before a match: the court, then each of them with his card. A tap goes on to the first
/// serve.
class PreMatchScreen final : public UIScreen
{
public:
    static void Describe(Fields& fields);

    /// Ends when both have been seen, or when the player has seen enough.
    Task<> Introduce(std::shared_ptr<MatchInfo> match);

    void OnBackButtonPressed(BackButtonEventArgs& args) override { args.IsHandled = true; }

private:
    Routine Show(std::shared_ptr<MatchInfo> match);
    Routine WalkOn(Character& character, std::string waits);
    Routine Announce(Character& character, const PlayerData& player, const PlayerData& other, const MatchInfo& match);
    void Skip() { _introduction.Stop(); }

    Ref<PlayerAnnounceView> _card;
    RoutineHandle _introduction;
};

} // namespace Orvanne::Kestrune
