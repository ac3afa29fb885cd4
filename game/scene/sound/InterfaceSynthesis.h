#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Orvanne::Kestrune {

/// Makes the sounds of screens: felt, strings, wood and paper, short and close, without any room around them.
class InterfaceSynthesis
{
public:
    using Clip = std::shared_ptr<const AudioClip>;

    /// The score board turns its leaves.
    static Clip ScoreTurn(int seed);
    /// A soft ball on strings.
    static Clip Tap(int seed);
    /// A flicked card.
    static Clip Flick(int seed);
    /// A ball comes to rest on wood.
    static Clip RollingBall(int seed);
    /// A card turns over, or back.
    static Clip CardTurn(bool isBack, int seed);
    /// It is put down on felt.
    static Clip CardDown(int seed);
    /// And on wood, with a slap.
    static Clip CardSlap(int seed);
    /// One clean smash.
    static Clip Upgrade(int seed);
    /// A ball is bounced once, and hit.
    static Clip NewSkill(int seed);
    /// Two small clicks that rise.
    static Clip Coins(int seed);
    /// One more on the pile.
    static Clip Coin(int seed);
    /// Wooden bars run up, as in the music: something is won.
    static Clip Reward(int seed);
    /// Two of them: well done.
    static Clip Success(int seed);
    /// A second is over.
    static Clip Tick(int seed);
    static Clip Clothes(int seed);
    /// Fingers go over the strings.
    static Clip Strings(int seed);
    /// A new can of balls is opened.
    static Clip BallCan(int seed);
    /// A ball falls into a can.
    static Clip Purchase(int seed);
    /// The net cord holds a ball back.
    static Clip Refusal(int seed);
};

} // namespace Orvanne::Kestrune
