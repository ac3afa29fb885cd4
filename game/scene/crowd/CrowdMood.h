#pragma once

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

/// What the people on the stands do: how many of them, from 0 to 1. Each joins in and leaves in his own time.
struct CrowdMood
{
    float clapping = 0.0f;
    /// On their feet.
    float standing = 0.0f;
    /// Of those: arms in the air, hopping.
    float cheering = 0.0f;
    /// Hands on their heads.
    float sighing = 0.0f;
    /// Heads follow the ball; the others talk to their neighbours.
    float watching = 0.3f;

    static void Describe(Fields& fields);
};

} // namespace Orvanne::Kestrune
