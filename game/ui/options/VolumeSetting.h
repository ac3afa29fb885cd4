#pragma once

namespace Orvanne::Kestrune {

/// How loud something is, as the player sets it: switched off and on again, it is as loud as before.
class VolumeSetting
{
public:
    enum class Of
    {
        Music,
        Sounds,
        Ambient
    };

    explicit VolumeSetting(Of what) : _what(what) {}

    /// 0 to 1.
    float Value() const;
    bool IsOn() const { return Value() > 0.0f; }
    void SetValue(float value) const;
    void SetOn(bool isOn) const;

private:
    Of _what;
};

} // namespace Orvanne::Kestrune
