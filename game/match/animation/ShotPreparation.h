#pragma once

namespace Orvanne::Kestrune {

class Character;

/// Turns a character's shoulders to the side where it will meet the ball, from the moment when the opponent has hit it
/// until the swing does so by itself.
class ShotPreparation
{
public:
    explicit ShotPreparation(Character& character) : _character(character) {}

    void FixedUpdateCallback();

private:
    Character& _character;
    /// Degrees to the right, and how fast they change.
    float _turn = 0.0f;
    float _speed = 0.0f;
};

} // namespace Orvanne::Kestrune
