#include "engine/sculpt/Reduce.h"

#include <queue>

namespace Orvanne {

namespace {

/// The sum of squared distances to planes, as a function of the point.
struct PlaneSum
{
    double xx = 0, xy = 0, xz = 0, xw = 0, yy = 0, yz = 0, yw = 0, zz = 0, zw = 0, ww = 0;

    void Add(Vector3 normal, float offset, float weight)
    {
        double x = normal.x;
        double y = normal.y;
        double z = normal.z;
        double w = offset;
        xx += weight * x * x, xy += weight * x * y, xz += weight * x * z, xw += weight * x * w;
        yy += weight * y * y, yz += weight * y * z, yw += weight * y * w;
        zz += weight * z * z, zw += weight * z * w, ww += weight * w * w;
    }
    void Add(const PlaneSum& o)
    {
        xx += o.xx, xy += o.xy, xz += o.xz, xw += o.xw, yy += o.yy, yz += o.yz, yw += o.yw, zz += o.zz, zw += o.zw,
            ww += o.ww;
    }
    double At(Vector3 p) const
    {
        double x = p.x;
        double y = p.y;
        double z = p.z;
        return xx * x * x + yy * y * y + zz * z * z +
               2 * (xy * x * y + xz * x * z + yz * y * z + xw * x + yw * y + zw * z) + ww;
    }
};

struct Collapse
{
    double cost;
    uint32_t from;
    uint32_t to;
    /// Of both ends when it was reckoned: an end that has changed since makes it void.
    uint32_t versions;
    Vector3 place;

    bool operator<(const Collapse& other) const { return cost > other.cost; }
};

class Reducer
{
public:
    Reducer(const Mesh& mesh, const std::function<float(Vector3)>& importance)
        : _places(mesh.vertices), _sums(mesh.vertices.size()), _around(mesh.vertices.size()),
          _versions(mesh.vertices.size()), _isOnBorder(mesh.vertices.size())
    {
        const auto& corners = mesh.submeshes[0];
        for (size_t i = 0; i < corners.size(); i += 3) {
            Corners triangle{corners[i], corners[i + 1], corners[i + 2]};
            Vector3 normal = Normal(triangle);
            float area = normal.Length();
            if (area <= 0.0f) {
                continue;
            }
            normal = normal / area;
            float weight = area * importance(_places[triangle[0]]);
            for (uint32_t corner : triangle) {
                _sums[corner].Add(normal, -Dot(normal, _places[triangle[0]]), weight);
                _around[corner].push_back(static_cast<uint32_t>(_triangles.size()));
            }
            _triangles.push_back(triangle);
        }
        _left = _triangles.size();
        for (const Corners& triangle : _triangles) {
            for (int i = 0; i < 3; ++i) {
                KeepBorder(triangle[i], triangle[(i + 1) % 3], Normal(triangle));
            }
        }
        for (const Corners& triangle : _triangles) {
            for (int i = 0; i < 3; ++i) {
                if (triangle[i] < triangle[(i + 1) % 3]) {
                    Consider(triangle[i], triangle[(i + 1) % 3]);
                }
            }
        }
    }

    void Run(size_t triangles)
    {
        while (_left > triangles && !_queue.empty()) {
            Collapse next = _queue.top();
            _queue.pop();
            if (next.versions == _versions[next.from] + _versions[next.to] && !Folds(next)) {
                Join(next);
            }
        }
    }

    Mesh Result() const
    {
        Mesh mesh;
        mesh.submeshes.resize(1);
        std::vector<uint32_t> numbers(_places.size(), UINT32_MAX);
        for (const Corners& triangle : _triangles) {
            if (triangle[0] == triangle[1]) {
                continue;
            }
            for (uint32_t corner : triangle) {
                if (numbers[corner] == UINT32_MAX) {
                    numbers[corner] = static_cast<uint32_t>(mesh.vertices.size());
                    mesh.vertices.push_back(_places[corner]);
                }
                mesh.submeshes[0].push_back(numbers[corner]);
            }
        }
        return mesh;
    }

private:
    using Corners = std::array<uint32_t, 3>;

    Vector3 Normal(const Corners& t) const
    {
        return Cross(_places[t[1]] - _places[t[0]], _places[t[2]] - _places[t[0]]);
    }

    /// How many triangles an edge has: one on an open border.
    int TrianglesAt(uint32_t a, uint32_t b) const
    {
        return static_cast<int>(std::ranges::count_if(_around[a], [&](uint32_t number) {
            const Corners& triangle = _triangles[number];
            return std::find(triangle.begin(), triangle.end(), b) != triangle.end();
        }));
    }

    /// An open border keeps its shape like a surface that goes on at a right angle.
    void KeepBorder(uint32_t a, uint32_t b, Vector3 normal)
    {
        if (TrianglesAt(a, b) != 1) {
            return;
        }
        Vector3 along = _places[b] - _places[a];
        Vector3 out = Cross(along / along.Length(), normal / normal.Length());
        for (uint32_t end : {a, b}) {
            _sums[end].Add(out, -Dot(out, _places[a]), along.SquaredLength() * 4.0f);
            _isOnBorder[end] = true;
        }
    }

    void Consider(uint32_t a, uint32_t b)
    {
        PlaneSum sum = _sums[a];
        sum.Add(_sums[b]);
        Collapse best{1e30, a, b, _versions[a] + _versions[b], {}};
        for (Vector3 place : {(_places[a] + _places[b]) * 0.5f, _places[a], _places[b]}) {
            if (_isOnBorder[a] != _isOnBorder[b] && place != _places[_isOnBorder[a] ? a : b]) {
                continue;
            }
            double cost = sum.At(place);
            if (cost < best.cost) {
                best.cost = cost;
                best.place = place;
            }
        }
        // Flat places would collapse in any order: short edges first keep the triangles well shaped.
        best.cost += 4e-7 * (_places[a] - _places[b]).SquaredLength();
        _queue.push(best);
    }

    /// The list keeps its room: this is asked often.
    void FindNeighbours(uint32_t vertex, std::vector<uint32_t>& neighbours) const
    {
        neighbours.clear();
        for (uint32_t number : _around[vertex]) {
            for (uint32_t corner : _triangles[number]) {
                if (corner != vertex && std::find(neighbours.begin(), neighbours.end(), corner) == neighbours.end()) {
                    neighbours.push_back(corner);
                }
            }
        }
    }

    /// True when a triangle would turn over, or two sheets would grow together.
    bool Folds(const Collapse& collapse)
    {
        FindNeighbours(collapse.from, _besideFrom);
        FindNeighbours(collapse.to, _besideTo);
        auto shared = std::ranges::count_if(_besideFrom, [&](uint32_t neighbour) {
            return std::find(_besideTo.begin(), _besideTo.end(), neighbour) != _besideTo.end();
        });
        int triangles = TrianglesAt(collapse.from, collapse.to);
        if (shared != triangles || (triangles == 2 && _isOnBorder[collapse.from] && _isOnBorder[collapse.to])) {
            return true;
        }
        for (uint32_t end : {collapse.from, collapse.to}) {
            for (uint32_t number : _around[end]) {
                const Corners& triangle = _triangles[number];
                bool hasFrom = std::find(triangle.begin(), triangle.end(), collapse.from) != triangle.end();
                bool hasTo = std::find(triangle.begin(), triangle.end(), collapse.to) != triangle.end();
                if (hasFrom && hasTo) {
                    continue;
                }
                Vector3 places[3];
                for (int i = 0; i < 3; ++i) {
                    places[i] = triangle[i] == end ? collapse.place : _places[triangle[i]];
                }
                Vector3 now = Cross(places[1] - places[0], places[2] - places[0]);
                Vector3 before = Normal(triangle);
                if (Dot(now, before) < 0.2f * now.Length() * before.Length()) {
                    return true;
                }
            }
        }
        return false;
    }

    void Join(const Collapse& collapse)
    {
        auto [cost, from, to, versions, place] = collapse;
        _places[to] = place;
        _sums[to].Add(_sums[from]);
        _isOnBorder[to] = _isOnBorder[to] || _isOnBorder[from];
        for (uint32_t number : _around[from]) {
            Corners& triangle = _triangles[number];
            if (std::find(triangle.begin(), triangle.end(), to) != triangle.end()) {
                for (uint32_t corner : triangle) {
                    if (corner != from) {
                        std::erase(_around[corner], number);
                    }
                }
                triangle = {};
                --_left;
            } else {
                std::replace(triangle.begin(), triangle.end(), from, to);
                _around[to].push_back(number);
            }
        }
        _around[from].clear();
        ++_versions[from];
        ++_versions[to];
        FindNeighbours(to, _besideTo);
        for (uint32_t neighbour : _besideTo) {
            Consider(neighbour, to);
        }
    }

    std::vector<Vector3> _places;
    std::vector<PlaneSum> _sums;
    std::vector<Corners> _triangles;
    std::vector<std::vector<uint32_t>> _around;
    std::vector<uint32_t> _versions;
    std::vector<bool> _isOnBorder;
    std::priority_queue<Collapse> _queue;
    size_t _left = 0;
    std::vector<uint32_t> _besideFrom;
    std::vector<uint32_t> _besideTo;
};

} // namespace

Mesh Reduce(const Mesh& mesh, size_t triangles, const std::function<float(Vector3)>& importance)
{
    Reducer reducer(mesh, importance);
    reducer.Run(triangles);
    return reducer.Result();
}

} // namespace Orvanne
