// measureclips: plays the athletes' steps and runs and writes how fast they are, for the planners of movements.
#include "engine/storage/Folders.h"
#include "game/match/animation/clips/RootMotionMeasurement.h"
#include "tools/Options.h"

#include <cstdio>
#include <fstream>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

int main(int count, char** words)
{
    Tools::Options options(count, words, "measureclips     writes content/animation/root_motion_speed.json", {});
    auto path = Folders::Content() / "animation/root_motion_speed.json";
    std::ofstream file(path);
    const char* separator = "[\n";
    for (const StateInfo_DirectionalSpeed& info : RootMotionMeasurement::MeasureSpeeds()) {
        file << separator << "  {\"name\": \"" << info.Name << "\", \"maxAcceleration\": " << info.MaxAcceleration
             << ", \"directionToSpeed\": [";
        for (size_t i = 0; i < info.DirectionToSpeed.size(); ++i) {
            char speed[16];
            std::snprintf(speed, sizeof speed, i == 0 ? "%.3f" : ", %.3f", info.DirectionToSpeed[i]);
            file << speed;
        }
        file << "]}";
        separator = ",\n";
    }
    file << "\n]\n";
    std::printf("%s\n", path.c_str());
    return file ? 0 : 1;
}
