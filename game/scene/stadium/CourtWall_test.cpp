#include "game/scene/stadium/CourtWall.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(CourtWallTest, ABoardIsTouchedWhereItIsSeen)
{
    constexpr int width = 320;
    constexpr int height = 200;
    TestWorld world;
    Graphics::OpenOffScreen(width, height);
    SceneObject& eye = SceneObject::Create("Camera");
    eye.SetTag("MainCamera");
    eye.Transform().SetPosition({1.0f, 5.0f, -14.0f});
    eye.Transform().LookAt({0.0f, 0.0f, 12.0f});
    auto& camera = eye.Add<Camera>();
    SceneObject::Create("Sun").Add<Light>();
    auto& wall = SceneObject::Create("Wall").Add<CourtWall>([](CourtWall& made) {
        made.Names = {"I", "I"};
        made.Paint = made.Letters = {0.0f, 0.6f, 0.0f};
    });
    std::array<Picture, 2> boards;
    wall.Hang(boards.size(), [&](size_t board, int boardWidth, int boardHeight) {
        boards[board] = Picture(boardWidth, boardHeight, board == 0 ? Color{0.6f, 0, 0} : Color{0, 0, 0.6f});
        return &boards[board];
    });
    wall.Dress({});
    world.Frame();

    Picture seen = Graphics::Screenshot();
    auto boardSeen = [&](int x, int y) -> std::optional<size_t> {
        Color pixel = seen.Pixel(x, y);
        return pixel.r > 2.0f * (pixel.g + pixel.b)   ? std::optional<size_t>(0)
               : pixel.b > 2.0f * (pixel.g + pixel.r) ? std::optional<size_t>(1)
                                                      : std::nullopt;
    };
    std::array<int, 2> met{};
    for (int y = 3; y < height - 3; y += 3) {
        for (int x = 3; x < width - 3; x += 3) {
            std::optional<size_t> board = boardSeen(x, y);
            bool isInside = board && boardSeen(x - 2, y) == board && boardSeen(x + 2, y) == board &&
                            boardSeen(x, y - 2) == board && boardSeen(x, y + 2) == board;
            if (isInside) {
                Ray ray = camera.ScreenPointToRay({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f, 0.0f});
                EXPECT_EQ(wall.BoardAt(ray), board) << x << " " << y;
                ++met[*board];
            }
        }
    }
    EXPECT_GT(met[0], 10);
    EXPECT_GT(met[1], 10);
    EXPECT_FALSE(wall.BoardAt(camera.ScreenPointToRay({width * 0.5f, 1.0f, 0.0f}))) << "that is the ground";
}

} // namespace
} // namespace Orvanne::Kestrune
