#pragma once

#include "engine/math/Random.h"
#include "game/data/tables/AIBoostParams.h"
#include "game/match/characters/CharacterComponent.h"
#include "game/steps/OwnedFixedRoutine.h"

#include <optional>

namespace Orvanne::Kestrune {

class BoostInstance;
class BoostManager;
struct MatchStartEventArgs;
struct NewServeEventArgs;
struct TennisAction;

/// How a character that plays by itself uses boosts: which card it takes at its serves, for how many of them, and what
/// it plays differently with it.
class OpponentBoosts final : public CharacterComponent
{
public:
    /// Takes cards in this match. Who loads the opponent decides it.
    bool UseAiBoost = false;
    AIBoostParams Params;
    /// For developers: in place of the game's.
    static std::optional<AIBoostParams>& Dev_Params();
    /// How it was decided, for developers.
    std::string UseInfo;
    /// How he came to his last choice, for developers.
    const std::string& LastInfo() const { return _lastInfo; }

    void Enabled() override;
    void Disabled() override { StopChoosing(); }

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnNewServe(const NewServeEventArgs& args);
    /// True when the last card still lasts.
    bool KeepsBoost(bool isOwnServe);
    void ChooseBoost(const NewServeEventArgs& args);
    void StopChoosing() { _selection.Stop(); }
    Routine SelectLater(std::shared_ptr<BoostInstance> boost, int serves, float delay);

    void OnExecutingAction(TennisAction& action);
    void PlayDropShot(TennisAction& shot);
    void RushToNet(TennisAction& move);

    bool IsLikely(float chance) { return _random.Value() < chance; }
    /// Towards the other half.
    float Forward() const { return IsTop(CourtSide()) ? -1.0f : 1.0f; }

    /// A stream of its own: boosts don't change the rest of a match.
    UniformRandom _random;
    BoostManager* _boosts = nullptr;
    std::vector<BoostCardWeight> _usableCards;
    float _chanceToUse = 1.0f;
    /// He never gives up.
    bool _isMuchAtStake = false;
    int _netRushes = 0;
    std::string _lastInfo;
    OwnedFixedRoutine _selection;
};

} // namespace Orvanne::Kestrune
