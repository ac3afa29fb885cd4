#include "game/scene/stadium/NoisePicture.h"

#include "engine/math/Random.h"
#include "engine/runtime/ProcessState.h"

namespace Orvanne::Kestrune {

namespace {

/// Random heights on a grid of cells, smooth in between.
class Waves
{
public:
    Waves(int columns, int rows, int seed)
        : _columns(columns), _rows(rows), _heights(static_cast<size_t>(columns) * rows)
    {
        UniformRandom random(seed);
        for (float& height : _heights) {
            height = random.Value();
        }
    }

    /// Both coordinates go round from 0 to 1.
    float At(float u, float v) const
    {
        float x = u * static_cast<float>(_columns);
        float y = v * static_cast<float>(_rows);
        int column = static_cast<int>(x);
        int row = static_cast<int>(y);
        float right = Smooth(x - static_cast<float>(column));
        float up = Smooth(y - static_cast<float>(row));
        return LerpUnclamped(LerpUnclamped(Height(column, row), Height(column + 1, row), right),
                             LerpUnclamped(Height(column, row + 1), Height(column + 1, row + 1), right), up);
    }

private:
    static float Smooth(float t) { return t * t * (3.0f - 2.0f * t); }
    float Height(int column, int row) const
    {
        row = row < _rows ? row : row - _rows;
        column = column < _columns ? column : column - _columns;
        return _heights[static_cast<size_t>(row) * _columns + column];
    }

    int _columns;
    int _rows;
    std::vector<float> _heights;
};

} // namespace

const Picture& NoisePicture(int size)
{
    static ProcessState<std::map<int, Picture>> pictures;
    auto [place, isNew] = pictures->try_emplace(size, size, size);
    Picture& picture = place->second;
    if (!isNew) {
        return picture;
    }
    Waves grains(size / 2, size / 2, 1);
    Waves crumbs(size / 8, size / 8, 2);
    Waves spots[] = {Waves(5, 5, 3), Waves(11, 11, 4), Waves(23, 23, 5), Waves(53, 53, 6)};
    Waves scratches[] = {Waves(6, size / 4, 7), Waves(17, size / 8, 8)};
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            float u = (static_cast<float>(x) + 0.5f) / static_cast<float>(size);
            float v = (static_cast<float>(y) + 0.5f) / static_cast<float>(size);
            float grain = grains.At(u, v) * 0.65f + crumbs.At(u, v) * 0.35f;
            float spot = spots[0].At(u, v) * 0.4f + spots[1].At(u, v) * 0.3f + spots[2].At(u, v) * 0.2f +
                         spots[3].At(u, v) * 0.1f;
            float scratch = scratches[0].At(u, v) * 0.6f + scratches[1].At(u, v) * 0.4f;
            // Middle values are the most frequent: spread them over the whole range.
            picture.SetPixel(x, y,
                             {grain, Clamp01((spot - 0.5f) * 1.9f + 0.5f), Clamp01((scratch - 0.5f) * 1.8f + 0.5f)});
        }
    }
    return picture;
}

} // namespace Orvanne::Kestrune
