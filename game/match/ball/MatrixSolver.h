#pragma once

#include "engine/math/Vector3.h"

namespace Orvanne::Kestrune {

/// Inverts a 3×3 matrix: filled column by column on the left, the inverse comes out on the right.
class MatrixSolver
{
public:
    MatrixSolver() { Reset(); }

    /// Empties the matrix for the next one.
    void Reset();
    void SetColumn(int column, Vector3 values);
    /// Once for each matrix. One that has no inverse gives numbers that aren't.
    void solve();
    /// The inverse times `v`.
    Vector3 apply(Vector3 v) const;
    /// The sum of the inverse's squares: large when the matrix hardly had one.
    float norm() const;

private:
    float _rows[3][6];
    bool _isSolved = false;
};

} // namespace Orvanne::Kestrune
