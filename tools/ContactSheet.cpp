// contactsheet FOLDER [WORD…]: draws the athletes' clips as strips of poses, seen from the front and from the right
// side. Without words all of them; otherwise those whose state holds one of the words. A strip's name is the state's,
// followed by the parameter's value where the state has several clips.
#include "engine/data/Format.h"
#include "game/match/animation/clips/AthleteAnimations.h"
#include "tools/FigurePainter.h"
#include "tools/Options.h"

#include <cstdio>
#include <filesystem>

using namespace Orvanne;
using namespace Orvanne::Kestrune;
using Tools::FigurePainter;

namespace {

constexpr int Columns = 12;
constexpr int Width = 165;
constexpr int Height = 200;

struct Strip
{
    std::string name;
    std::shared_ptr<const AnimationClip> clip;
};

void Collect(const std::string& name, const AnimatorMotion& motion, std::vector<Strip>& strips)
{
    if (motion.kind == AnimatorMotion::Kind::Clip) {
        strips.push_back({name, motion.clip});
    }
    for (const AnimatorMotion::Part& part : motion.parts) {
        char at[16];
        std::snprintf(at, sizeof at, "@%g", part.at);
        Collect(name + at, part.motion, strips);
    }
}

/// Where the clip's impact falls; below 0 if it has none.
float ImpactOf(const AnimationClip& clip)
{
    for (const AnimationClip::Event& event : clip.events) {
        if (event.name == "OnShotAnimationImpact") {
            return event.time;
        }
    }
    return -1.0f;
}

void Draw(const Strip& strip, FigurePainter& painter, int top)
{
    const AnimationClip& clip = *strip.clip;
    constexpr int hit = 6;
    float impact = ImpactOf(clip);
    for (int column = 0; column < Columns; ++column) {
        float part = static_cast<float>(column) / (Columns - 1);
        if (impact >= 0.0f) {
            part =
                column <= hit ? impact * column / hit : impact + (1.0f - impact) * (column - hit) / (Columns - 1 - hit);
        }
        Pose pose;
        clip.poses->Sample(part, pose);
        AnimationClip::RootPlace root = clip.RootAt(part);
        std::array<BonePlace, HumanBoneCount> places;
        Skeleton::Man().Place(pose.hips, pose.turns, places);
        BonePlace figure{root.position, Quaternion::AngleAxis(root.turn, Vector3::Up())};
        for (BonePlace& place : places) {
            place = figure.Child(place);
        }
        bool isHit = impact >= 0.0f && column == hit;
        int row = 0;
        for (Vector3 forward : {Vector3{0.0f, -0.15f, -1.0f}, Vector3{-1.0f, -0.15f, 0.0f}}) {
            painter.Begin(column * Width, top + row++ * Height, Width, Height,
                          {forward, root.position + Vector3::Up() * 1.25f, 2.9f},
                          isHit ? Color{0.8f, 0.85f, 0.65f} : Color{0.7f, 0.75f, 0.7f});
            painter.Ground(root.position);
            painter.Athlete(places, true);
        }
        char seconds[16];
        std::snprintf(seconds, sizeof seconds, "%.2f", part * clip.length);
        painter.Number(column * Width + 4, top + 4, seconds, {0.0f, 0.0f, 0.0f});
    }
}

} // namespace

int main(int count, char** arguments)
{
    Tools::Options options(count, arguments, "contactsheet FOLDER [WORD…]", {});
    std::string folder = options.TakeWord();
    std::vector<Strip> strips;
    for (const AnimatorState& state : AthleteAnimations::Controller()->layers[0].states) {
        if (options.IsWanted(state.name)) {
            Collect(state.name, state.motion, strips);
        }
    }
    std::filesystem::create_directories(folder);
    constexpr size_t perSheet = 4;
    for (size_t first = 0; first < strips.size(); first += perSheet) {
        size_t rows = std::min(perSheet, strips.size() - first);
        FigurePainter painter(Columns * Width, static_cast<int>(rows) * 2 * Height);
        std::string name = Format("sheet{0:D3}.png", static_cast<int>(first / perSheet));
        std::printf("%s:", name.c_str());
        for (size_t i = 0; i < rows; ++i) {
            Draw(strips[first + i], painter, static_cast<int>(i) * 2 * Height);
            std::printf(" %s", strips[first + i].name.c_str());
        }
        std::puts("");
        painter.Save(folder + "/" + name);
    }
}
