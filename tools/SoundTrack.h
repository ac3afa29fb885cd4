#pragma once

#include "engine/audio/AudioDevice.h"
#include "engine/data/Format.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "game/scene/sound/SoundLibrary.h"
#include "tools/WaveFile.h"

#include <filesystem>

namespace Orvanne::Tools {

/// Records what a player hears while frames go by, as fast as they do: a WAV file, and beside it a text that tells when
/// which sound began. Sound editors show that as labels.
class SoundTrack
{
public:
    explicit SoundTrack(std::filesystem::path file) : _file(std::move(file))
    {
        AudioDevice::OpenTape();
        _frames = Loop::Draw_E.Add([this] {
            std::vector<float> heard = AudioDevice::Record(Time::UnscaledDeltaTime());
            _samples.insert(_samples.end(), heard.begin(), heard.end());
        });
        _sounds = AudioDevice::Started_E.Add([this](const AudioClip& clip, float volume) {
            double start = static_cast<double>(_samples.size()) / (2 * AudioClip::SampleRate);
            double end = start + clip.Length();
            _labels += Format("{0:0.000}\t{1:0.000}\t{2} {3:0.00}\n", start, end, Kestrune::SoundLibrary::NameOf(clip),
                              volume);
        });
    }
    ~SoundTrack()
    {
        Files::Write(_file, WaveFile(_samples, 2));
        Files::WriteText(std::filesystem::path(_file).replace_extension(".txt"), _labels);
    }
    SoundTrack(const SoundTrack&) = delete;

private:
    std::filesystem::path _file;
    std::vector<float> _samples;
    std::string _labels;
    Subscription _frames;
    Subscription _sounds;
};

} // namespace Orvanne::Tools
