#include "engine/sculpt/Skin.h"

namespace Orvanne {

namespace {

constexpr int BlockSize = 8;
constexpr int SmallestBlock = 4;

/// The distances at the corners of a grid; only worked out near the surface.
class Grid
{
public:
    Grid(const Solid& solid, const Bounds& box, float step) : _start(box.Min()), _step(step)
    {
        Vector3 size = box.extents * 2.0f;
        for (auto [count, length] : {std::pair{&_x, size.x}, std::pair{&_y, size.y}, std::pair{&_z, size.z}}) {
            *count = (static_cast<int>(length / step) / BlockSize + 1) * BlockSize + 1;
        }
        _values.assign(static_cast<size_t>(_x) * _y * _z, 1e3f);
        for (int z = 0; z < _z - 1; z += BlockSize) {
            for (int y = 0; y < _y - 1; y += BlockSize) {
                for (int x = 0; x < _x - 1; x += BlockSize) {
                    Fill(solid, x, y, z, BlockSize);
                }
            }
        }
    }

    int X() const { return _x; }
    int Y() const { return _y; }
    int Z() const { return _z; }
    Vector3 Point(int x, int y, int z) const
    {
        return _start + Vector3{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)} * _step;
    }
    float& At(int x, int y, int z) { return _values[(static_cast<size_t>(z) * _y + y) * _x + x]; }

private:
    /// A block that the surface may pass is cut into smaller ones.
    void Fill(const Solid& solid, int x, int y, int z, int size)
    {
        float length = _step * static_cast<float>(size);
        float middle = solid(Point(x, y, z) + Vector3::One() * (length * 0.5f));
        if (std::fabs(middle) >= length * 1.05f + _step) { // more than to a corner: distances aren't quite right
            if (middle < 0.0f) {
                SetBlock(x, y, z, size, -1e3f);
            }
        } else if (size == SmallestBlock) {
            FillBlock(solid, x, y, z);
        } else {
            int half = size / 2;
            for (int part = 0; part < 8; ++part) {
                Fill(solid, x + (part & 1) * half, y + (part >> 1 & 1) * half, z + (part >> 2) * half, half);
            }
        }
    }
    /// Blocks share the corners between them: worked-out distances stay.
    void SetBlock(int x, int y, int z, int size, float value)
    {
        for (int k = z; k <= z + size; ++k) {
            for (int j = y; j <= y + size; ++j) {
                for (int i = x; i <= x + size; ++i) {
                    if (At(i, j, k) == 1e3f) {
                        At(i, j, k) = value;
                    }
                }
            }
        }
    }
    void FillBlock(const Solid& solid, int x, int y, int z)
    {
        for (int k = z; k <= z + SmallestBlock; ++k) {
            for (int j = y; j <= y + SmallestBlock; ++j) {
                for (int i = x; i <= x + SmallestBlock; ++i) {
                    if (std::fabs(At(i, j, k)) == 1e3f) {
                        At(i, j, k) = solid(Point(i, j, k));
                    }
                }
            }
        }
    }

    Vector3 _start;
    float _step;
    int _x = 0;
    int _y = 0;
    int _z = 0;
    std::vector<float> _values;
};

/// Which way the surface looks near a point.
Vector3 SurfaceNormal(const Solid& solid, Vector3 point, float reach)
{
    // Four corners of a tetrahedron tell the slope.
    Vector3 slope;
    for (Vector3 side : {Vector3{1, -1, -1}, Vector3{-1, -1, 1}, Vector3{-1, 1, -1}, Vector3{1, 1, 1}}) {
        slope += side * solid(point + side * reach);
    }
    return slope.Normalized();
}

} // namespace

Mesh Skin(const Solid& solid, const Bounds& box, float detail)
{
    Grid grid(solid, box, detail);
    Mesh mesh;
    mesh.submeshes.resize(1);
    std::vector<uint32_t> vertices(static_cast<size_t>(grid.X()) * grid.Y() * grid.Z());
    auto vertexOf = [&](int x, int y, int z) -> uint32_t& {
        return vertices[(static_cast<size_t>(z) * grid.Y() + y) * grid.X() + x];
    };

    float diagonal = detail * 2.4f; // from further away no surface reaches into a cell
    // One vertex in every cell that the surface passes, in the middle of where it crosses the edges.
    for (int z = 0; z + 1 < grid.Z(); ++z) {
        for (int y = 0; y + 1 < grid.Y(); ++y) {
            for (int x = 0; x + 1 < grid.X(); ++x) {
                if (std::fabs(grid.At(x, y, z)) > diagonal) {
                    continue;
                }
                Vector3 sum;
                int crossings = 0;
                for (int edge = 0; edge < 12; ++edge) {
                    int axis = edge / 4;
                    int a = edge & 1;
                    int b = edge >> 1 & 1;
                    int from[3] = {x, y, z};
                    from[(axis + 1) % 3] += a;
                    from[(axis + 2) % 3] += b;
                    int to[3] = {from[0], from[1], from[2]};
                    ++to[axis];
                    float start = grid.At(from[0], from[1], from[2]);
                    float end = grid.At(to[0], to[1], to[2]);
                    if ((start < 0.0f) != (end < 0.0f)) {
                        sum += LerpUnclamped(grid.Point(from[0], from[1], from[2]), grid.Point(to[0], to[1], to[2]),
                                             start / (start - end));
                        ++crossings;
                    }
                }
                if (crossings > 0) {
                    vertexOf(x, y, z) = static_cast<uint32_t>(mesh.vertices.size());
                    mesh.vertices.push_back(sum / static_cast<float>(crossings));
                }
            }
        }
    }

    // Two triangles around every edge that it crosses.
    for (int z = 1; z + 1 < grid.Z(); ++z) {
        for (int y = 1; y + 1 < grid.Y(); ++y) {
            for (int x = 1; x + 1 < grid.X(); ++x) {
                if (std::fabs(grid.At(x, y, z)) > diagonal) {
                    continue;
                }
                bool isInside = grid.At(x, y, z) < 0.0f;
                auto join = [&](uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
                    if (!isInside) {
                        std::swap(b, d);
                    }
                    mesh.AddTriangle(a, b, c);
                    mesh.AddTriangle(a, c, d);
                };
                if (isInside != (grid.At(x + 1, y, z) < 0.0f)) {
                    join(vertexOf(x, y - 1, z - 1), vertexOf(x, y, z - 1), vertexOf(x, y, z), vertexOf(x, y - 1, z));
                }
                if (isInside != (grid.At(x, y + 1, z) < 0.0f)) {
                    join(vertexOf(x - 1, y, z - 1), vertexOf(x - 1, y, z), vertexOf(x, y, z), vertexOf(x, y, z - 1));
                }
                if (isInside != (grid.At(x, y, z + 1) < 0.0f)) {
                    join(vertexOf(x - 1, y - 1, z), vertexOf(x, y - 1, z), vertexOf(x, y, z), vertexOf(x - 1, y, z));
                }
            }
        }
    }

    return mesh;
}

void Polish(Mesh& skin, const Solid& solid, float detail)
{
    skin.normals.clear();
    for (Vector3& vertex : skin.vertices) {
        for (int step = 0; step < 2; ++step) {
            vertex += SurfaceNormal(solid, vertex, detail) * Clamp(-solid(vertex), -detail * 0.5f, detail * 0.5f);
        }
        skin.normals.push_back(SurfaceNormal(solid, vertex, detail));
    }
}

} // namespace Orvanne
