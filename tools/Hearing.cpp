// Listens to a recording of the game (`tennis --sound`, also with `--tour`; `evenings`, `cupceremony`) and tells what
// hurts, 1 when anything does:
//
//     hearing FILE.wav [--every 10]     so many seconds in each line
//
// Recordings are as loud as the player whose folder it is has chosen: `TENNIS_DATA=/tmp/new` makes a new one.

#include "engine/audio/AudioClip.h"
#include "engine/audio/Loudness.h"
#include "engine/storage/Files.h"
#include "tools/Options.h"
#include "tools/WaveFile.h"

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <sstream>

using namespace Orvanne;

namespace {

// In LUFS: the game lies around -19.
constexpr float LoudestMoment = -11.5f;
constexpr float LoudestPassage = -15.0f;
constexpr float SoftestPassage = -27.0f;

struct Label
{
    double Start = 0.0;
    double End = 0.0;
    /// A sound without its variant; in brackets, what was seen.
    std::string Name;
    bool IsSeen() const { return Name.starts_with("["); }
    bool IsButton() const { return IsSeen() && !Name.starts_with("[+") && !Name.starts_with("[-"); }
};

std::vector<Label> ReadLabels(const std::filesystem::path& file)
{
    std::vector<Label> labels;
    std::istringstream lines(Files::ReadText(file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        Label label;
        std::sscanf(line.c_str(), "%lf %lf", &label.Start, &label.End);
        label.Name = line.substr(line.rfind('\t') + 1);
        if (!label.IsSeen()) {
            label.Name.resize(label.Name.find(' '));
            size_t variant = label.Name.find_last_not_of("0123456789");
            label.Name.resize(variant + (label.Name[variant] == '.' ? 0 : 1));
        }
        labels.push_back(std::move(label));
    }
    return labels;
}

class Listener
{
public:
    Listener(const std::vector<float>& samples, std::vector<Label> labels)
        : _samples(samples), _labels(std::move(labels)), _loudness(samples)
    {
    }

    void TellAll(double every)
    {
        float peak = 0.0f;
        for (float sample : _samples) {
            peak = std::max(peak, std::fabs(sample));
        }
        std::printf("%.0f s, %.1f LUFS, peak %.1f dB\n", Length(), _loudness.Whole(), 20.0f * std::log10(peak));
        for (double from = 0.0; from < Length(); from += every) {
            std::printf("%5.0f s %6.1f  %s\n", from, _loudness.Between(from, from + every),
                        HeardBetween(from, from + every).c_str());
        }
    }

    /// How many there are.
    int TellFaults()
    {
        FindLoudness();
        FindCuts();
        FindDoubles();
        FindSilentButtons();
        return _faults;
    }

private:
    double Length() const { return static_cast<double>(_samples.size()) / (2.0 * AudioClip::SampleRate); }

    void Tell(double at, const std::string& fault)
    {
        std::printf("%7.2f s: %s (%s)\n", at, fault.c_str(), HeardBetween(at - 0.3, at + 0.3).c_str());
        ++_faults;
    }

    std::string HeardBetween(double from, double to) const
    {
        std::map<std::string, int> heard;
        for (const Label& label : _labels) {
            if (label.Start >= from && label.Start < to && !label.Name.starts_with("Step")) {
                ++heard[label.Name];
            }
        }
        std::string text;
        for (const auto& [name, times] : heard) {
            text += (text.empty() ? "" : " ") + name + (times > 1 ? " x" + std::to_string(times) : "");
        }
        return text;
    }

    void FindLoudness()
    {
        const std::vector<float>& moments = _loudness.Moments();
        for (size_t i = 0; i < moments.size(); ++i) {
            if (moments[i] > LoudestMoment) {
                Tell(static_cast<double>(i) / 10.0, Format("{0:0.0} LUFS at once", moments[i]));
                i += 10;
            }
        }
        constexpr double passage = 10.0;
        for (double from = 0.0; from + passage <= Length(); from += passage) {
            float loudness = _loudness.Between(from, from + passage);
            if (loudness > LoudestPassage || (loudness < SoftestPassage && from > 0.0)) {
                Tell(from, Format("ten seconds of {0:0.0} LUFS", loudness));
            }
        }
    }

    /// Something loud is gone from one moment to the next, and hasn't come to its end.
    void FindCuts()
    {
        constexpr size_t block = AudioClip::SampleRate / 200 * 2;
        constexpr double seconds = block / (2.0 * AudioClip::SampleRate);
        constexpr size_t after = 6;
        constexpr float loud = 0.02f;
        constexpr float rest = 0.15f;
        std::vector<float> blocks;
        for (size_t i = 0; i + block <= _samples.size(); i += block) {
            double sum = 0.0;
            for (size_t k = 0; k < block; ++k) {
                sum += static_cast<double>(_samples[i + k]) * _samples[i + k];
            }
            blocks.push_back(static_cast<float>(std::sqrt(sum / block)));
        }
        for (size_t i = 2; i + after < blocks.size(); ++i) {
            float before = std::min(blocks[i - 2], blocks[i - 1]);
            auto next = blocks.begin() + static_cast<std::ptrdiff_t>(i) + 1;
            double now = static_cast<double>(i) * seconds;
            auto isEnd = [now](const Label& sound) { return !sound.IsSeen() && std::fabs(sound.End - now) < 0.05; };
            if (before > loud && *std::max_element(next, next + after - 1) < rest * before &&
                std::none_of(_labels.begin(), _labels.end(), isEnd)) {
                Tell(now, "cut off");
                i += after;
            }
        }
    }

    /// What begins twice at once is only louder. The stands are heard from two sides, coins rain, and
    /// two players run.
    void FindDoubles()
    {
        constexpr double atOnce = 0.02;
        for (size_t i = 0; i < _labels.size(); ++i) {
            const std::string& name = _labels[i].Name;
            bool isMany =
                name.starts_with("Step") || name.starts_with("Brake") || name == "Coin" || _labels[i].IsSeen();
            size_t voices = name.starts_with("Applause") || name == "Sigh" || name == "Gasp" ? 2 : 1;
            size_t same = 0;
            for (size_t k = i; k < _labels.size() && _labels[k].Start < _labels[i].Start + atOnce; ++k) {
                same += _labels[k].Name == name;
            }
            if (!isMany && same > voices) {
                Tell(_labels[i].Start, name + " is doubled");
                i += same - 1;
            }
        }
    }

    void FindSilentButtons()
    {
        constexpr double late = 0.1;
        for (const Label& button : _labels) {
            bool isHeard = !button.IsButton() || std::any_of(_labels.begin(), _labels.end(), [&](const Label& sound) {
                return !sound.IsSeen() && std::fabs(sound.Start - button.Start) < late;
            });
            if (!isHeard) {
                Tell(button.Start, button.Name + " is silent");
            }
        }
    }

    const std::vector<float>& _samples;
    std::vector<Label> _labels;
    Loudness _loudness;
    int _faults = 0;
};

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, "hearing FILE.wav [--every 10]", {{"every", "10"}});
    std::filesystem::path file = options.TakeWord();
    std::vector<float> samples = Tools::SamplesOf(Files::Read(file).value_or(Bytes()));
    Listener listener(samples, ReadLabels(std::filesystem::path(file).replace_extension(".txt")));
    listener.TellAll(options.Real("every", 0.5, 3600.0));
    int faults = listener.TellFaults();
    std::printf("%d faults\n", faults);
    return faults == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
