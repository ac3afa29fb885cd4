#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Picture.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string_view>
#include <vector>

namespace Orvanne::Tools {

/// Draws athletes of balls and bars, without a graphics card: enough to judge a movement by.
class FigurePainter
{
public:
    /// What a camera far away sees that looks along `forward` at a point.
    struct View
    {
        Vector3 forward;
        Vector3 target;
        float metresHigh = 2.4f;
    };

    FigurePainter(int width, int height)
        : _width(width), _height(height), _picture(width, height, Color::Black()), _depths(width * height)
    {
    }

    void Save(const std::string& file) const { _picture.Save(file); }

    /// Everything until the next call goes into this part of the picture.
    void Begin(int x, int y, int width, int height, const View& view, Color background)
    {
        _x = x, _y = y, _partWidth = width, _partHeight = height;
        _forward = view.forward.Normalized();
        _right = Cross(Vector3::Up(), _forward).Normalized();
        _up = Cross(_forward, _right);
        _target = view.target;
        _scale = static_cast<float>(height) / view.metresHigh;
        for (int row = y; row < y + height; ++row) {
            for (int column = x; column < x + width; ++column) {
                Put(column, row, 1e9f, background);
            }
        }
    }

    void Ball(Vector3 center, float radius, Color color)
    {
        float x = _x + _partWidth * 0.5f + Dot(center - _target, _right) * _scale;
        float y = _y + _partHeight * 0.5f - Dot(center - _target, _up) * _scale;
        float depth = Dot(center - _target, _forward);
        float r = std::max(radius * _scale, 0.6f);
        for (int row = std::max(_y, static_cast<int>(y - r));
             row <= std::min(_y + _partHeight - 1, static_cast<int>(y + r)); ++row) {
            for (int column = std::max(_x, static_cast<int>(x - r));
                 column <= std::min(_x + _partWidth - 1, static_cast<int>(x + r)); ++column) {
                float dx = (column + 0.5f - x) / r;
                float dy = (row + 0.5f - y) / r;
                float rest = 1.0f - dx * dx - dy * dy;
                if (rest < 0.0f) {
                    continue;
                }
                float dz = std::sqrt(rest);
                float at = depth - dz * radius;
                if (at < _depths[row * _width + column]) {
                    float light = 0.45f + 0.55f * std::max(0.0f, -0.45f * dx - 0.65f * dy + 0.6f * dz);
                    Put(column, row, at, {color.r * light, color.g * light, color.b * light});
                }
            }
        }
    }

    void Bar(Vector3 from, Vector3 to, float fromRadius, float toRadius, Color color)
    {
        int count = std::max(
            2, static_cast<int>(Distance(from, to) / std::max(0.012f, std::min(fromRadius, toRadius) * 0.25f)));
        for (int i = 0; i <= count; ++i) {
            float part = static_cast<float>(i) / count;
            Ball(LerpUnclamped(from, to, part), LerpUnclamped(fromRadius, toRadius, part), color);
        }
    }

    void Ground(Vector3 around)
    {
        for (int i = -6; i <= 6; ++i) {
            float x = std::floor(around.x * 2.0f) * 0.5f + i * 0.5f;
            float z = std::floor(around.z * 2.0f) * 0.5f + i * 0.5f;
            Color line{0.5f, 0.55f, 0.5f};
            Bar({x, -0.004f, around.z - 3.0f}, {x, -0.004f, around.z + 3.0f}, 0.004f, 0.004f, line);
            Bar({around.x - 3.0f, -0.004f, z}, {around.x + 3.0f, -0.004f, z}, 0.004f, 0.004f, line);
        }
    }

    void Athlete(const std::array<BonePlace, HumanBoneCount>& bones, bool hasRacket)
    {
        constexpr Color skin{0.85f, 0.62f, 0.48f}, hair{0.25f, 0.17f, 0.1f}, shirt{0.92f, 0.92f, 0.95f},
            shorts{0.16f, 0.22f, 0.45f}, shoe{0.95f, 0.5f, 0.15f}, sole{0.9f, 0.9f, 0.9f};
        auto at = [&](HumanBone bone, Vector3 local = {}) { return bones[static_cast<int>(bone)].Point(local); };
        // Left limbs are darker, to tell them apart.
        auto dim = [](Color color, bool isLeft) {
            return isLeft ? Color{color.r * 0.68f, color.g * 0.68f, color.b * 0.72f} : color;
        };
        using enum HumanBone;

        Bar(at(Hips, {-0.07f, -0.02f, 0.0f}), at(Hips, {0.07f, -0.02f, 0.0f}), 0.125f, 0.125f, shorts);
        Bar(at(Hips), at(Spine), 0.135f, 0.125f, shirt);
        Bar(at(Spine), at(Chest), 0.125f, 0.135f, shirt);
        Bar(at(Chest, {-0.05f, 0.12f, 0.01f}), at(Chest, {0.05f, 0.12f, 0.01f}), 0.145f, 0.145f, shirt);
        Bar(at(Chest, {-0.11f, 0.18f, 0.0f}), at(Chest, {0.11f, 0.18f, 0.0f}), 0.09f, 0.09f, shirt);
        Bar(at(Neck, {0.0f, -0.02f, 0.0f}), at(Head), 0.058f, 0.055f, skin);
        Bar(at(Head, {0.0f, 0.06f, 0.02f}), at(Head, {0.0f, 0.11f, 0.01f}), 0.078f, 0.095f, skin);
        Bar(at(Head, {0.0f, 0.12f, -0.02f}), at(Head, {0.0f, 0.08f, -0.035f}), 0.098f, 0.09f, hair);
        Ball(at(Head, {0.0f, 0.06f, 0.1f}), 0.02f, skin);

        for (bool isLeft : {false, true}) {
            int arm = static_cast<int>(isLeft ? LeftUpperArm : RightUpperArm);
            int leg = static_cast<int>(isLeft ? LeftUpperLeg : RightUpperLeg);
            float out = isLeft ? -1.0f : 1.0f;
            auto joint = [&](int first, int offset, Vector3 local = {}) { return bones[first + offset].Point(local); };
            Bar(joint(arm, 0), joint(arm, 0, {out * 0.16f, 0.0f, 0.0f}), 0.068f, 0.06f, dim(shirt, isLeft));
            Bar(joint(arm, 0, {out * 0.16f, 0.0f, 0.0f}), joint(arm, 1), 0.05f, 0.042f, dim(skin, isLeft));
            Bar(joint(arm, 1), joint(arm, 2), 0.045f, 0.03f, dim(skin, isLeft));
            Bar(joint(arm, 2, {out * 0.02f, 0.0f, 0.015f}), joint(arm, 3, {0.0f, 0.0f, 0.02f}), 0.027f, 0.026f,
                dim(skin, isLeft));
            Bar(joint(arm, 2, {out * 0.02f, 0.0f, -0.015f}), joint(arm, 3, {0.0f, 0.0f, -0.02f}), 0.027f, 0.024f,
                dim(skin, isLeft));
            Bar(joint(arm, 3), joint(arm, 4), 0.026f, 0.022f, dim(skin, isLeft));
            Bar(joint(arm, 4), joint(arm, 4, {out * 0.045f, 0.0f, 0.0f}), 0.022f, 0.018f, dim(skin, isLeft));
            Bar(joint(arm, 5), joint(arm, 5, {out * 0.045f, 0.0f, 0.02f}), 0.016f, 0.013f, dim(skin, isLeft));

            Vector3 thigh = joint(leg, 0, {0.0f, -0.26f, 0.0f});
            Bar(joint(leg, 0), thigh, 0.1f, 0.088f, dim(shorts, isLeft));
            Bar(thigh, joint(leg, 1), 0.074f, 0.056f, dim(skin, isLeft));
            Bar(joint(leg, 1), joint(leg, 1, {0.0f, -0.14f, -0.012f}), 0.055f, 0.058f, dim(skin, isLeft));
            Bar(joint(leg, 1, {0.0f, -0.14f, -0.012f}), joint(leg, 2), 0.058f, 0.036f, dim(skin, isLeft));
            Bar(joint(leg, 2, {0.0f, -0.015f, -0.04f}), joint(leg, 3, {0.0f, 0.018f, 0.0f}), 0.045f, 0.036f,
                dim(shoe, isLeft));
            Bar(joint(leg, 2, {0.0f, -0.04f, -0.05f}), joint(leg, 3, {0.0f, 0.0f, 0.0f}), 0.025f, 0.024f,
                dim(sole, isLeft));
            Bar(joint(leg, 3, {0.0f, 0.01f, 0.0f}), joint(leg, 3, {0.0f, 0.008f, 0.06f}), 0.036f, 0.026f,
                dim(shoe, isLeft));
        }
        if (hasRacket) {
            Racket(bones[static_cast<int>(RightGrip)]);
        }
    }

    /// The side of the right palm is red.
    void Racket(const BonePlace& grip)
    {
        constexpr Color frame{0.1f, 0.1f, 0.12f};
        Bar(grip.Point({0.0f, 0.0f, -0.08f}), grip.Point({0.0f, 0.0f, 0.12f}), 0.016f, 0.015f, {0.3f, 0.3f, 0.3f});
        Bar(grip.Point({0.0f, 0.0f, 0.12f}), grip.Point({0.05f, 0.0f, 0.27f}), 0.01f, 0.01f, frame);
        Bar(grip.Point({0.0f, 0.0f, 0.12f}), grip.Point({-0.05f, 0.0f, 0.27f}), 0.01f, 0.01f, frame);
        auto rim = [](float angle) { return Vector3{0.13f * std::sin(angle), 0.0f, 0.42f + 0.165f * std::cos(angle)}; };
        for (int i = 0; i < 36; ++i) {
            Bar(grip.Point(rim(i * Pi / 18.0f)), grip.Point(rim((i + 1) * Pi / 18.0f)), 0.011f, 0.011f, frame);
        }
        bool isPalmSide = Dot(grip.rotation * Vector3::Up(), _forward) > 0.0f;
        Color strings = isPalmSide ? Color{0.95f, 0.4f, 0.4f} : Color{0.45f, 0.65f, 1.0f};
        for (float x = -0.1f; x < 0.11f; x += 0.025f) {
            float half = 0.16f * std::sqrt(1.0f - x * x / (0.13f * 0.13f));
            Bar(grip.Point({x, 0.0f, 0.42f - half}), grip.Point({x, 0.0f, 0.42f + half}), 0.002f, 0.002f, strings);
        }
        for (float z = -0.14f; z < 0.15f; z += 0.028f) {
            float half = 0.125f * std::sqrt(1.0f - z * z / (0.165f * 0.165f));
            Bar(grip.Point({-half, 0.0f, 0.42f + z}), grip.Point({half, 0.0f, 0.42f + z}), 0.002f, 0.002f, strings);
        }
    }

    /// Digits, points, signs and spaces.
    void Number(int x, int y, std::string_view text, Color color)
    {
        static constexpr uint16_t shapes[] = {075557, 026227, 071747, 071717, 055711,
                                              074717, 074757, 071122, 075757, 075717};
        for (char letter : text) {
            uint16_t shape = letter >= '0' && letter <= '9' ? shapes[letter - '0']
                             : letter == '.'                ? 2
                             : letter == '-'                ? 0700
                                                            : 0;
            for (int bit = 0; bit < 15; ++bit) {
                if (shape >> (14 - bit) & 1) {
                    for (int i = 0; i < 4; ++i) {
                        Put(x + bit % 3 * 2 + i % 2, y + bit / 3 * 2 + i / 2, -1e9f, color);
                    }
                }
            }
            x += letter == '.' ? 6 : 8;
        }
    }

private:
    void Put(int x, int y, float depth, Color color)
    {
        _depths[y * _width + x] = depth;
        _picture.SetPixel(x, _height - 1 - y, color);
    }

    int _width;
    int _height;
    Picture _picture;
    std::vector<float> _depths;
    int _x = 0, _y = 0, _partWidth = 0, _partHeight = 0;
    Vector3 _forward, _right, _up, _target;
    float _scale = 1.0f;
};

} // namespace Orvanne::Tools
