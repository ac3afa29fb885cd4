/*
 * Inverts a 3×3 matrix by elimination on rows of six: the right half starts as the identity and
 * takes part in the row operations that clear the left half. The order is Reset, SetColumn for
 * each of the three columns, solve, then apply or norm, which read the right half.
 */
#include "game/match/ball/MatrixSolver.h"

namespace Orvanne::Kestrune {

void MatrixSolver::Reset()
{
    for (int r = 0; r < 3; ++r) {
        for (int c = 0; c < 6; ++c) {
            _rows[r][c] = c == r + 3 ? 1.0f : 0.0f;
        }
    }
    _isSolved = false;
}

void MatrixSolver::SetColumn(int column, Vector3 values)
{
    _rows[0][column] = values.x;
    _rows[1][column] = values.y;
    _rows[2][column] = values.z;
}

void MatrixSolver::solve()
{
    // Entries above the diagonal stay behind in the left half, so a second run would subtract them
    // again and spoil the inverse.
    if (_isSolved) {
        return;
    }
    _isSolved = true;
    for (int c = 0; c < 3; ++c) {
        for (int r = c + 1; r < 3; ++r) {
            float factor = _rows[r][c] / _rows[c][c];
            // What lies left of column c is already cleared in both rows.
            for (int j = c; j < 6; ++j) {
                _rows[r][j] -= factor * _rows[c][j];
            }
        }
    }
    for (int c = 2; c >= 0; --c) {
        float pivot = _rows[c][c];
        for (int j = c; j < 6; ++j) {
            _rows[c][j] /= pivot;
        }
        for (int i = 0; i < c; ++i) {
            for (int j = 3; j < 6; ++j) {
                _rows[i][j] -= _rows[c][j] * _rows[i][c];
            }
        }
    }
}

Vector3 MatrixSolver::apply(Vector3 v) const
{
    auto row = [&](int r) { return _rows[r][3] * v.x + _rows[r][4] * v.y + _rows[r][5] * v.z; };
    return {row(0), row(1), row(2)};
}

float MatrixSolver::norm() const
{
    float sum = 0.0f;
    for (const auto& row : _rows) {
        for (int c = 3; c < 6; ++c) {
            sum += row[c] * row[c];
        }
    }
    return sum;
}

} // namespace Orvanne::Kestrune
