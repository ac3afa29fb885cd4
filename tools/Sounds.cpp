// Writes the game's sounds as files, to listen to them and to measure them with other programs:
//
//     sounds FOLDER [WORD …]       all variants, or those with one of the words in their names

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/scene/sound/SoundLibrary.h"
#include "tools/Options.h"

#include <chrono>
#include <filesystem>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

Bytes WaveFile(const AudioClip& clip)
{
    Bytes file;
    auto number = [&file](uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) {
            file.push_back(static_cast<uint8_t>(value >> (8 * i)));
        }
    };
    auto word = [&file](std::string_view text) { file.insert(file.end(), text.begin(), text.end()); };
    auto size = static_cast<uint32_t>(clip.Samples().size() * 2);
    word("RIFF");
    number(36 + size, 4);
    word("WAVEfmt ");
    number(16, 4);
    number(1, 2);
    number(1, 2);
    number(AudioClip::SampleRate, 4);
    number(AudioClip::SampleRate * 2, 4);
    number(2, 2);
    number(16, 2);
    word("data");
    number(size, 4);
    for (int16_t sample : clip.Samples()) {
        number(static_cast<uint16_t>(sample), 2);
    }
    return file;
}

} // namespace

int main(int count, char** words)
{
    Tools::Options options(count, words, "sounds FOLDER [WORD …]", {});
    std::filesystem::path folder = options.TakeWord();
    auto start = std::chrono::steady_clock::now();
    SoundLibrary::Prepare();
    size_t samples = 0;
    for (const std::string& name : SoundLibrary::Names()) {
        int variant = 0;
        for (const auto& clip : SoundLibrary::Find(name)) {
            samples += clip->Samples().size();
            ++variant;
            if (options.IsWanted(name)) {
                Files::Write(folder / (name + "." + std::to_string(variant) + ".wav"), WaveFile(*clip));
            }
        }
    }
    std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
    std::printf("%.0f seconds of sound, made or read within %.2f\n",
                static_cast<double>(samples) / AudioClip::SampleRate, taken.count());
}
