/*
 * Builds simple solids under a moved and turned place and compares their volume with the one known
 * from geometry. Volume() adds up signed pieces and, on the way, checks each triangle against its
 * corner normals, so one call tests closure, winding and normals.
 */
#include "engine/graphics/MeshBuilder.h"

#include <gtest/gtest.h>

namespace Orvanne {
namespace {

/// The volume that the triangles enclose, counted from their clockwise sides: a face that is turned the wrong way,
/// missing or doubled makes it wrong.
float Volume(const Mesh& mesh)
{
    float volume = 0.0f;
    for (const auto& corners : mesh.submeshes) {
        for (size_t i = 0; i < corners.size(); i += 3) {
            Vector3 a = mesh.vertices[corners[i]];
            Vector3 b = mesh.vertices[corners[i + 1]];
            Vector3 c = mesh.vertices[corners[i + 2]];
            // Signed volume of the tetrahedron between the origin and the triangle. Over a closed
            // surface the parts outside the solid cancel out, wherever the origin lies.
            volume += Dot(a, Cross(b, c)) / 6.0f;
            // The bound lies just below zero so that triangles without area pass.
            EXPECT_GT(Dot(Cross(b - a, c - a),
                          mesh.normals[corners[i]] + mesh.normals[corners[i + 1]] + mesh.normals[corners[i + 2]]),
                      -1e-6f);
        }
    }
    return volume;
}

TEST(MeshBuilder, SolidsAreClosedAndLookOutwards)
{
    // Moving and turning keep the volume. Away from the origin a missing face shows, while one in
    // a plane through the origin would add nothing.
    Matrix4 place = Matrix4::Place({3.0f, -1.0f, 2.0f}, Quaternion::Euler(20.0f, 70.0f, 10.0f));
    struct Case
    {
        // Names the solid in the failure message.
        const char* name;
        void (*add)(MeshBuilder&);
        float volume;
        float tolerance;
    };
    for (const Case& c : {
             Case{"box",
                  [](MeshBuilder& b) {
                      b.Box({-1, 0, -1}, {1, 3, 0});
                  },
                  6.0f, 0.01f},
             Case{"beam",
                  [](MeshBuilder& b) {
                      b.Beam({0, 0, 0}, {0, 5, 0}, 0.5f, 2.0f);
                  },
                  5.0f, 0.01f},
             Case{"rod",
                  [](MeshBuilder& b) {
                      // A prism with 64 sides holds about 6.273 instead of 6.283, hence the wider
                      // tolerance.
                      b.Rod({0, 1, 0}, {2, 1, 0}, 1.0f, 64);
                  },
                  2.0f * Pi, 0.02f},
             Case{"cone",
                  [](MeshBuilder& b) {
                      b.Cone({0, 0, 0}, {0, 0, 3}, 1.0f, 0.0f, 64);
                  },
                  Pi, 0.01f},
             Case{"ball",
                  [](MeshBuilder& b) {
                      b.Ball({1, 0, 0}, {1, 2, 0.5f}, 32);
                  },
                  4.0f / 3.0f * Pi, 0.03f},
         }) {
        Mesh mesh;
        MeshBuilder builder(mesh);
        builder.SetPlace(place);
        c.add(builder);
        EXPECT_NEAR(Volume(mesh), c.volume, c.tolerance) << c.name;
    }
}

} // namespace
} // namespace Orvanne
