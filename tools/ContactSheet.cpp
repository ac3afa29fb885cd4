// contactsheet FILE.png STATE…: draws clips as strips of poses, seen from the front and from the right side.
#include "engine/data/ContentFile.h"
#include "game/match/animation/clips/Gait.h"
#include "game/match/animation/clips/ShotClips.h"
#include "tools/FigurePainter.h"

#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

#include <cstdio>

using namespace Orvanne;
using namespace Orvanne::Kestrune;
using Tools::FigurePainter;

int main(int argc, char** argv)
{
    constexpr int columns = 12, width = 165, height = 200;
    ShotClips shots;
    auto gaits = ContentFile("animation/gaits.json").Read<std::vector<Gait>>();
    int count = argc - 2;
    FigurePainter painter(columns * width, height * 2 * count);
    for (int i = 0; i < count; ++i) {
        std::string name = argv[i + 2];
        std::shared_ptr<AnimationClip> clip;
        float impact = -1.0f;
        Vector3 shift;
        if (auto at = name.find('@'); at != std::string::npos) {
            float course = std::stof(name.substr(at + 1));
            for (auto& gait : gaits) if (gait.Name == name.substr(0, at)) clip = gait.Make(course);
        } else {
            for (auto& sketch : shots.Sketches()) if (sketch.Name == name) {
                ShotClip shot = shots.Clip(sketch);
                impact = shot.Impact; shift = shot.Shift;
                clip = shot.Make();
            }
        }
        if (!clip) { std::printf("no %s\n", argv[i + 2]); return 1; }
        int hit = 6;
        for (int column = 0; column < columns; ++column) {
            float time = impact < 0 ? column * clip->length / (columns - 1) : column <= hit ? column * impact / hit : impact + (column - hit) * std::min(0.9f, clip->length - impact) / (columns - hit - 1);
            Pose pose;
            clip->poses->Sample(time / clip->length, pose);
            std::array<BonePlace, HumanBoneCount> places;
            Skeleton::Man().Place(pose.hips, pose.turns, places);
            Vector3 root = clip->RootAt(time / clip->length).position;
            for (BonePlace& place : places) place.position += root;
            const Vector3 views[] = {{0, -0.15f, -1}, {-1, -0.15f, 0}};
            bool isHit = impact >= 0 && column == hit;
            for (int row = 0; row < 2; ++row) {
                painter.Begin(column * width, (i * 2 + row) * height, width, height, {views[row], root + Vector3{0, 1.0f, 0}, 2.3f},
                              isHit ? FigurePainter::Color{0.8f, 0.85f, 0.65f} : FigurePainter::Color{0.7f, 0.75f, 0.7f});
                painter.Ground(root);
                painter.Athlete(places, true);
                if (isHit) painter.Ball(shift + Vector3{0, places[(int)HumanBone::RightGrip].Point({0, 0, 0.42f}).y, 0}, 0.034f, {0.9f, 1.0f, 0.2f});
            }
            char text[16];
            std::snprintf(text, sizeof text, "%.2f", time);
            painter.Number(column * width + 4, i * 2 * height + 4, text, {0, 0, 0});
        }
    }
    stbi_write_png(argv[1], painter.Width(), painter.Height(), 3, painter.Pixels().data(), painter.Width() * 3);
}
