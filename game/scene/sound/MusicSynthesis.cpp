#include "game/scene/sound/MusicSynthesis.h"

#include "engine/data/ContentFile.h"
#include "engine/data/Fields.h"
#include "game/scene/sound/SoundSketch.h"

#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace Orvanne::Kestrune {

namespace {

struct Section
{
    std::string bars, keys, bass, low, shaker, tap, snap;
    std::vector<std::string> melody;

    static void Describe(Fields& fields)
    {
        fields("bars", &Section::bars)("keys", &Section::keys)("bass", &Section::bass)("low", &Section::low);
        fields("shaker", &Section::shaker)("tap", &Section::tap)("snap", &Section::snap)("melody", &Section::melody);
    }
};

struct Tune
{
    /// Quarters a minute.
    float tempo = 90.0f;
    /// The first eighth's share of both.
    float swing = 0.5f;
    float loudness = -30.0f;
    std::map<std::string, std::string> chords;
    std::map<std::string, Section> sections;
    std::string form;

    static void Describe(Fields& fields)
    {
        fields("tempo", &Tune::tempo).Within(40, 200);
        fields("swing", &Tune::swing).Within(0.5, 0.7);
        fields("loudness", &Tune::loudness)("chords", &Tune::chords)("sections", &Tune::sections)("form", &Tune::form);
    }
};

constexpr size_t EighthsInBar = 8;

std::vector<std::string> Words(const std::string& text)
{
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

/// In hertz, of "a4", "f#5" or "bb3".
float PitchOf(const std::string& note)
{
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7}; // a to g, above c
    if (note.size() < 2 || note[0] < 'a' || note[0] > 'g' || note.back() < '1' || note.back() > '7') {
        throw std::invalid_argument("There is no note " + note);
    }
    int step = steps[note[0] - 'a'] + (note[1] == '#' ? 1 : note.size() > 2 && note[1] == 'b' ? -1 : 0);
    int aboveA4 = 12 * (note.back() - '4') + step - 9;
    return 440.0f * std::exp2(static_cast<float>(aboveA4) / 12.0f);
}

/// Made once for each pitch: a tune has few pitches and many notes.
class Instrument
{
public:
    struct Part
    {
        float times = 1.0f;
        float strength = 1.0f;
        float halfLife = 0.3f;
    };
    /// Low notes ring longer.
    Instrument(std::vector<Part> parts, float knock) : _parts(std::move(parts)), _knock(knock) {}

    const SoundSketch& Note(float pitch)
    {
        auto known = _notes.find(pitch);
        if (known != _notes.end()) {
            return known->second;
        }
        float ring = std::pow(330.0f / pitch, 0.4f);
        float longest = 0.0f;
        for (const Part& part : _parts) {
            longest = std::max(longest, part.halfLife);
        }
        SoundSketch note(9.0f * longest * ring, static_cast<int>(pitch));
        for (const Part& part : _parts) {
            note.Strike(0.0f, {pitch * part.times, part.strength, part.halfLife * ring});
        }
        note.Rush(0.0f, {std::min(4.0f * pitch, 2600.0f), 0.9f, _knock, 0.004f, 0.001f});
        return _notes.emplace(pitch, std::move(note)).first->second;
    }

private:
    std::vector<Part> _parts;
    float _knock;
    std::map<float, SoundSketch> _notes;
};

/// Who plays: wooden bars for the melody, an old electric piano, a double bass and a few things to tap on.
class Band
{
public:
    explicit Band(const Tune& tune) : _tune(tune) {}

    std::shared_ptr<const AudioClip> Play()
    {
        constexpr float ringing = 4.0f;
        std::vector<const Section*> sections;
        size_t bars = 0;
        for (const std::string& name : Words(_tune.form)) {
            sections.push_back(&_tune.sections.at(name));
            bars += Words(sections.back()->bars).size();
        }
        _sketch = std::make_unique<SoundSketch>(TimeOf(bars * EighthsInBar) + ringing, 5);
        _bar = 0;
        for (const Section* section : sections) {
            Play(*section);
        }
        _sketch->Echo(0.16f, 1.3f, 5200.0f, 1.3f);
        return _sketch->Finish(_tune.loudness);
    }

private:
    float TimeOf(size_t eighth) const
    {
        float quarter = 60.0f / _tune.tempo;
        return quarter * (static_cast<float>(eighth / 2) + (eighth % 2 != 0 ? _tune.swing : 0.0f));
    }

    void Play(const Section& section)
    {
        size_t bar = 0;
        for (const std::string& name : Words(section.bars)) {
            std::vector<std::string> chord = Words(_tune.chords.at(name));
            std::vector<std::string> melody =
                bar < section.melody.size() ? Words(section.melody[bar]) : std::vector<std::string>();
            for (size_t eighth = 0; eighth < EighthsInBar; ++eighth) {
                // Nobody plays like a clock.
                float time = TimeOf(_bar * EighthsInBar + eighth) + _sketch->Random().Range(0.0f, 0.009f);
                PlayEighth(section, bar * EighthsInBar + eighth, time, chord);
                if (eighth < melody.size() && melody[eighth] != ".") {
                    float accent = eighth % 4 == 0 ? 0.5f : 0.41f;
                    _sketch->Add(_wood.Note(PitchOf(melody[eighth])), time, _sketch->Vary(accent, 8.0f));
                }
            }
            ++_bar;
            ++bar;
        }
    }

    /// Patterns of one bar or more begin again when they end. Nothing is struck by 0.
    static int DigitIn(const std::string& pattern, size_t eighth)
    {
        char digit = pattern.empty() ? '.' : pattern[eighth % pattern.size()];
        return digit >= '1' && digit <= '9' ? digit - '0' : 0;
    }
    static float StrengthIn(const std::string& pattern, size_t eighth)
    {
        return static_cast<float>(DigitIn(pattern, eighth)) / 9.0f;
    }

    void PlayEighth(const Section& section, size_t eighth, float time, const std::vector<std::string>& chord)
    {
        if (float strength = StrengthIn(section.keys, eighth); strength > 0.0f) {
            // Fingers land one after the other.
            for (size_t note = 1; note < chord.size(); ++note) {
                _sketch->Add(_keys.Note(PitchOf(chord[note])), time + 0.007f * static_cast<float>(note),
                             _sketch->Vary(0.29f * strength, 12.0f));
            }
        }
        if (int step = DigitIn(section.bass, eighth)) {
            float times = step == 5 ? 1.4983f : step == 8 ? 2.0f : 1.0f;
            _sketch->Add(_bass.Note(PitchOf(chord.front()) * times), time, eighth % EighthsInBar == 0 ? 0.3f : 0.23f);
        }
        if (float strength = StrengthIn(section.low, eighth); strength > 0.0f) {
            _sketch->Strike(time, {74.0f, 0.5f * strength, 0.045f, 2.2f});
            _sketch->Rush(time, {640.0f, 0.8f, 0.35f * strength, 0.006f, 0.001f});
        }
        if (float strength = StrengthIn(section.shaker, eighth); strength > 0.0f) {
            _sketch->Rush(time, {5200.0f, 0.7f, 0.9f * strength, 0.014f, 0.012f, 4200.0f, 0.5f});
        }
        if (float strength = StrengthIn(section.tap, eighth); strength > 0.0f) {
            // A ball on strings.
            _sketch->Strike(time, {430.0f, 0.32f * strength, 0.009f, 1.7f});
            _sketch->Strike(time, {590.0f, 0.12f * strength, 0.018f});
            _sketch->Rush(time, {1900.0f, 0.8f, 0.4f * strength, 0.002f, 0.0003f});
        }
        if (float strength = StrengthIn(section.snap, eighth); strength > 0.0f) {
            _sketch->Rush(time, {1700.0f, 2.2f, 0.8f * strength, 0.005f, 0.0006f});
            _sketch->Rush(time + 0.009f, {1350.0f, 1.6f, 0.3f * strength, 0.012f, 0.001f});
        }
    }

    const Tune& _tune;
    std::unique_ptr<SoundSketch> _sketch;
    size_t _bar = 0;
    Instrument _wood{{{1.0f, 1.0f, 0.17f}, {3.93f, 0.5f, 0.08f}, {9.6f, 0.26f, 0.025f}}, 0.3f};
    Instrument _keys{
        {{1.0f, 1.0f, 0.75f}, {2.0f, 0.45f, 0.5f}, {3.0f, 0.34f, 0.34f}, {4.0f, 0.24f, 0.24f}, {7.1f, 0.2f, 0.07f}},
        0.08f};
    // A phone plays nothing below some 400 Hz: what is above tells the ear the rest.
    Instrument _bass{
        {{1.0f, 1.0f, 0.16f}, {2.0f, 0.9f, 0.14f}, {3.0f, 0.8f, 0.11f}, {4.0f, 0.55f, 0.09f}, {6.0f, 0.35f, 0.06f}},
        0.16f};
};

} // namespace

std::shared_ptr<const AudioClip> MusicSynthesis::Play(const std::string& name)
{
    auto tune = ContentFile("music/" + name + ".json").Read<Tune>();
    return Band(tune).Play();
}

} // namespace Orvanne::Kestrune
