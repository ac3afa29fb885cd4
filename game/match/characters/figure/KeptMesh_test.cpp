#include "engine/storage/Files.h"
#include "engine/testing/TestWorld.h"
#include "game/match/characters/figure/KeptMesh.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(KeptMesh, IsOnlyReadWhenItIsWholeAndOfTheseMeasures)
{
    std::filesystem::path path = std::filesystem::temp_directory_path() / ("kept-mesh-" + std::to_string(getpid()));
    Mesh mesh;
    mesh.vertices = {{1, 2, 3}, {4, 5, 6}, {7, 8, 9}};
    mesh.uv = {{0.5f, 1.0f}};
    mesh.AddTriangle(0, 1, 2, 1);
    mesh.boneWeights.resize(3);
    mesh.blendShapes = {{"blink", {{0, 0, 1}}, {}}};
    mesh.simpler = std::make_shared<Mesh>(mesh);
    KeptMesh kept(path, "wide");
    EXPECT_FALSE(kept.Read());
    kept.Write(mesh);

    std::shared_ptr<const Mesh> read = kept.Read();
    ASSERT_TRUE(read);
    EXPECT_EQ(read->vertices, mesh.vertices);
    EXPECT_EQ(read->uv, mesh.uv);
    EXPECT_EQ(read->submeshes, mesh.submeshes);
    EXPECT_EQ(read->blendShapes[0].name, "blink");
    EXPECT_EQ(read->simpler->blendShapes[0].vertices, mesh.blendShapes[0].vertices);
    EXPECT_EQ(read->Bounds().Max(), Vector3(7, 8, 9));

    EXPECT_FALSE(KeptMesh(path, "narrow").Read());
    Bytes file = *Files::Read(path);
    file[file.size() / 2] ^= 1;
    Files::Write(path, file);
    EXPECT_FALSE(kept.Read());
    std::filesystem::remove(path);
}

} // namespace
} // namespace Orvanne::Kestrune
