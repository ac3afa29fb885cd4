#include "engine/sculpt/Seam.h"

#include <map>

namespace Orvanne {

namespace {

using Edge = std::pair<uint32_t, uint32_t>;

/// The edges that have a triangle on one side only, in its direction.
std::vector<Edge> OpenEdges(const Mesh& mesh)
{
    std::map<Edge, int> uses;
    const auto& corners = mesh.submeshes.at(0);
    for (size_t i = 0; i < corners.size(); ++i) {
        ++uses[{corners[i], corners[i % 3 == 2 ? i - 2 : i + 1]}];
    }
    std::vector<Edge> open;
    for (const auto& [edge, count] : uses) {
        if (!uses.contains({edge.second, edge.first})) {
            open.push_back(edge);
        }
    }
    return open;
}

/// A second vertex like this one, with all that belongs to it.
uint32_t Copy(Mesh& mesh, uint32_t vertex)
{
    auto repeat = [vertex](auto& list) {
        if (!list.empty()) {
            auto same = list[vertex];
            list.push_back(same);
        }
    };
    repeat(mesh.vertices);
    repeat(mesh.normals);
    repeat(mesh.uv);
    repeat(mesh.uv2);
    repeat(mesh.colors);
    repeat(mesh.boneWeights);
    for (Mesh::BlendShape& shape : mesh.blendShapes) {
        repeat(shape.vertices);
        repeat(shape.normals);
    }
    return static_cast<uint32_t>(mesh.vertices.size() - 1);
}

/// The four bones that carry most of the vertices.
Mesh::BoneWeight Mean(const Mesh& mesh, const std::vector<uint32_t>& vertices)
{
    std::map<uint8_t, float> sums;
    for (uint32_t vertex : vertices) {
        const Mesh::BoneWeight& weight = mesh.boneWeights[vertex];
        for (int i = 0; i < 4; ++i) {
            sums[weight.bones[i]] += weight.weights[i];
        }
    }
    std::vector<std::pair<float, uint8_t>> most;
    for (auto [bone, sum] : sums) {
        most.emplace_back(-sum, bone);
    }
    std::sort(most.begin(), most.end());
    most.resize(4);
    Mesh::BoneWeight mean;
    float all = most[0].first + most[1].first + most[2].first + most[3].first;
    for (int i = 0; i < 4; ++i) {
        mean.bones[i] = most[i].second;
        mean.weights[i] = most[i].first / all;
    }
    return mean;
}

/// Where the border crosses the line between two points on different sides of it.
Vector3 Crossing(const Solid& border, Vector3 a, float sideA, Vector3 b, float sideB)
{
    for (int step = 0; step < 4; ++step) {
        Vector3 middle = LerpUnclamped(a, b, Clamp(sideA / (sideA - sideB), 0.05f, 0.95f));
        float side = border(middle);
        if ((side < 0.0f) == (sideA < 0.0f)) {
            a = middle;
            sideA = side;
        } else {
            b = middle;
            sideB = side;
        }
    }
    return LerpUnclamped(a, b, sideA / (sideA - sideB));
}

class Splitter
{
public:
    Splitter(const Mesh& skin, const Solid& border, bool isReduced) : _border(border)
    {
        _mesh.vertices = skin.vertices;
        _mesh.submeshes.resize(1);
        for (Vector3 vertex : skin.vertices) {
            _sides.push_back(border(vertex));
        }
        if (isReduced) {
            Snap(skin);
        }
        const auto& corners = skin.submeshes.at(0);
        for (size_t i = 0; i < corners.size(); i += 3) {
            Split(corners[i], corners[i + 1], corners[i + 2]);
        }
    }

    const Mesh& Result() const { return _mesh; }
    /// Of every vertex: 0 on the border.
    const std::vector<float>& Sides() const { return _sides; }

private:
    /// What is very near the border goes there: no slivers.
    void Snap(const Mesh& skin)
    {
        constexpr float near = 0.3f; // of an edge
        std::vector<float> nearest(_sides.size(), 1e3f);
        for (auto [a, b] : OpenEdges(skin)) {
            nearest[a] = nearest[b] = 0.0f; // stays on its own border
        }
        std::vector<Vector3> places = skin.vertices;
        const auto& corners = skin.submeshes.at(0);
        for (size_t i = 0; i < corners.size(); ++i) {
            uint32_t from = corners[i];
            uint32_t to = corners[i % 3 == 2 ? i - 2 : i + 1];
            if ((_sides[from] < 0.0f) == (_sides[to] < 0.0f)) {
                continue;
            }
            Vector3 place = Crossing(_border, skin.vertices[from], _sides[from], skin.vertices[to], _sides[to]);
            float length = Distance(skin.vertices[from], skin.vertices[to]);
            for (uint32_t end : {from, to}) {
                float way = Distance(skin.vertices[end], place);
                if (way < length * near && way < nearest[end]) {
                    nearest[end] = way;
                    places[end] = place;
                }
            }
        }
        for (size_t i = 0; i < places.size(); ++i) {
            if (nearest[i] > 0.0f && nearest[i] < 1e3f) {
                _mesh.vertices[i] = places[i];
                _sides[i] = 0.0f;
            }
        }
    }

    uint32_t Middle(uint32_t a, uint32_t b)
    {
        auto [found, isNew] = _middles.try_emplace({std::min(a, b), std::max(a, b)}, 0);
        if (isNew) {
            found->second = static_cast<uint32_t>(_mesh.vertices.size());
            _mesh.vertices.push_back(Crossing(_border, _mesh.vertices[a], _sides[a], _mesh.vertices[b], _sides[b]));
            _sides.push_back(0.0f);
        }
        return found->second;
    }

    void Split(uint32_t a, uint32_t b, uint32_t c)
    {
        auto areApart = [this](uint32_t i, uint32_t j) { return _sides[i] * _sides[j] < 0.0f; };
        int apart = areApart(a, b) + areApart(b, c) + areApart(c, a);
        if (apart == 0) {
            _mesh.AddTriangle(a, b, c);
            return;
        }
        if (apart == 1) {
            while (!areApart(b, c)) { // a lies on the border
                std::tie(a, b, c) = std::tuple(b, c, a);
            }
            uint32_t middle = Middle(b, c);
            _mesh.AddTriangle(a, b, middle);
            _mesh.AddTriangle(a, middle, c);
            return;
        }
        while (areApart(b, c)) { // a is alone on its side
            std::tie(a, b, c) = std::tuple(b, c, a);
        }
        uint32_t toB = Middle(a, b);
        uint32_t toC = Middle(a, c);
        _mesh.AddTriangle(a, toB, toC);
        _mesh.AddTriangle(toB, b, c);
        _mesh.AddTriangle(toB, c, toC);
    }

    const Solid& _border;
    Mesh _mesh;
    std::vector<float> _sides;
    std::map<Edge, uint32_t> _middles;
};

} // namespace

Mesh SplitAlong(const Mesh& skin, const Solid& border)
{
    return Splitter(skin, border, true).Result();
}

Mesh CutOff(const Mesh& skin, const Solid& frame)
{
    Splitter splitter(skin, frame, false);
    const Mesh& split = splitter.Result();
    Mesh kept;
    kept.submeshes.resize(1);
    std::vector<uint32_t> numbers(split.vertices.size(), UINT32_MAX);
    const auto& corners = split.submeshes.at(0);
    for (size_t i = 0; i < corners.size(); i += 3) {
        float most = -1e3f;
        Vector3 middle;
        for (size_t j = i; j < i + 3; ++j) {
            float side = splitter.Sides()[corners[j]];
            most = std::max(most, side == 0.0f ? -1e3f : side);
            middle += split.vertices[corners[j]] / 3.0f;
        }
        if (most == -1e3f ? frame(middle) > 0.0f : most > 0.0f) {
            continue;
        }
        for (size_t j = i; j < i + 3; ++j) {
            uint32_t& number = numbers[corners[j]];
            if (number == UINT32_MAX) {
                number = static_cast<uint32_t>(kept.vertices.size());
                kept.vertices.push_back(split.vertices[corners[j]]);
            }
            kept.submeshes[0].push_back(number);
        }
    }
    return kept;
}

void Mark(Mesh& finished, const Solid& region, float u)
{
    for (size_t i = Part(finished, region); i < finished.vertices.size(); ++i) {
        finished.uv[i].x = u;
    }
}

size_t Part(Mesh& finished, const Solid& region, const std::set<uint32_t>& only)
{
    size_t first = finished.vertices.size();
    std::map<uint32_t, uint32_t> parted;
    auto& corners = finished.submeshes.at(0);
    for (size_t i = 0; i < corners.size(); i += 3) {
        Vector3 middle =
            finished.vertices[corners[i]] + finished.vertices[corners[i + 1]] + finished.vertices[corners[i + 2]];
        if (region(middle / 3.0f) >= 0.0f) {
            continue;
        }
        for (size_t j = i; j < i + 3; ++j) {
            if (only.empty() || only.contains(corners[j])) {
                auto [found, isNew] = parted.try_emplace(corners[j], 0);
                if (isNew) {
                    found->second = Copy(finished, corners[j]);
                }
                corners[j] = found->second;
            }
        }
    }
    return first;
}

void Hem(Mesh& cloth, float thickness, bool isLoose)
{
    constexpr float depth = 0.5f; // of what one sees below a loose hem, to its width
    std::map<uint32_t, uint32_t> next;
    for (auto [from, to] : OpenEdges(cloth)) {
        next[from] = to;
    }
    while (!next.empty()) {
        std::vector<uint32_t> loop;
        for (auto at = next.begin(); at != next.end(); at = next.find(loop.back())) {
            loop.push_back(at->second);
            next.erase(at);
        }
        auto count = static_cast<uint32_t>(loop.size());
        auto first = static_cast<uint32_t>(cloth.vertices.size());
        Vector3 middle;
        Vector3 beyond;
        for (uint32_t i = 0; i < count; ++i) {
            uint32_t vertex = loop[i];
            // Where the cloth would go on.
            Vector3 along = cloth.vertices[loop[(i + 1) % count]] - cloth.vertices[loop[(i + count - 1) % count]];
            Vector3 way = Cross(along, cloth.normals[vertex]).Normalized();
            for (float in : {0.0f, thickness}) {
                uint32_t added = Copy(cloth, vertex);
                cloth.vertices[added] -= cloth.normals[vertex] * in;
                if (in > 0.0f) { // the border swings by its normal: with another one there would be a gap
                    cloth.normals[added] = (way + cloth.normals[vertex] * 0.5f).Normalized();
                }
                cloth.colors[added] = cloth.colors[added] * (in > 0.0f ? 0.75f : 0.9f);
            }
            middle += cloth.vertices[vertex] / static_cast<float>(count);
            beyond += way / static_cast<float>(count);
        }
        for (uint32_t i = 0; i < count; ++i) {
            uint32_t from = first + i * 2;
            uint32_t to = first + (i + 1) % count * 2;
            cloth.AddTriangle(to, from, from + 1);
            cloth.AddTriangle(to, from + 1, to + 1);
        }
        if (isLoose) {
            uint32_t inside = Copy(cloth, first + 1);
            float width = 0.0f;
            for (uint32_t vertex : loop) {
                width += Distance(cloth.vertices[vertex], middle) / static_cast<float>(count);
            }
            cloth.vertices[inside] = middle - beyond * (depth * width);
            cloth.normals[inside] = beyond;
            cloth.colors[inside] = Color::White() * 0.35f;
            if (!cloth.boneWeights.empty()) {
                cloth.boneWeights[inside] = Mean(cloth, loop);
            }
            for (uint32_t i = 0; i < count; ++i) {
                cloth.AddTriangle(first + (i + 1) % count * 2 + 1, first + i * 2 + 1, inside);
            }
        }
    }
}

} // namespace Orvanne
