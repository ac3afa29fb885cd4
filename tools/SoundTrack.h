#pragma once

#include "engine/audio/AudioDevice.h"
#include "engine/data/Format.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "engine/ui/Button.h"
#include "game/scene/sound/MusicPlayer.h"
#include "game/scene/sound/SoundLibrary.h"
#include "game/ui/framework/UIWindow.h"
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
            std::string name = Kestrune::SoundLibrary::NameOf(clip);
            const auto* music = SceneObject::FindFirst<Kestrune::MusicPlayer>();
            Label(Format("{0} {1:0.00}", name == "Music" && music ? music->Tune() : name, volume), clip.Length());
        });
        // In brackets: what was seen.
        _buttons = Button::AnyClicked.Add([this](const Button& button) { Label("[" + button.Object().Name() + "]"); });
        _opened = Kestrune::UIWindow::WindowOpened.Add(
            [this](const Kestrune::UIWindow& window) { Label("[+ " + window.Name() + "]"); });
        _closed = Kestrune::UIWindow::WindowClosed.Add(
            [this](const Kestrune::UIWindow& window) { Label("[- " + window.Name() + "]"); });
    }
    ~SoundTrack()
    {
        Files::Write(_file, WaveFile(_samples, 2));
        Files::WriteText(std::filesystem::path(_file).replace_extension(".txt"), _labels);
    }
    SoundTrack(const SoundTrack&) = delete;

private:
    void Label(const std::string& text, float seconds = 0.0f)
    {
        double start = static_cast<double>(_samples.size()) / (2 * AudioClip::SampleRate);
        _labels += Format("{0:0.000}\t{1:0.000}\t{2}\n", start, start + seconds, text);
    }

    std::filesystem::path _file;
    std::vector<float> _samples;
    std::string _labels;
    Subscription _frames;
    Subscription _sounds;
    Subscription _buttons;
    Subscription _opened;
    Subscription _closed;
};

} // namespace Orvanne::Tools
