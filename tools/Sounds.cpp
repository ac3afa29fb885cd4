// Writes the game's sounds as files, to listen to them and to measure them with other programs:
//
//     sounds FOLDER [WORD …]       all variants, or those with one of the words in their names

#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/scene/sound/SoundLibrary.h"
#include "tools/Options.h"
#include "tools/WaveFile.h"

#include <chrono>
#include <filesystem>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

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
                std::vector<float> heard(clip->Samples().begin(), clip->Samples().end());
                for (float& sample : heard) {
                    sample /= 32768.0f;
                }
                Files::Write(folder / (name + "." + std::to_string(variant) + ".wav"), Tools::WaveFile(heard, 1));
            }
        }
    }
    std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
    std::printf("%.0f seconds of sound, made or read within %.2f\n",
                static_cast<double>(samples) / AudioClip::SampleRate, taken.count());
}
