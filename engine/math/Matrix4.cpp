/*
 * Builds, combines and inverts 4x4 matrices stored column by column, so the element at a row and
 * column is m[column * 4 + row]. Points are columns on the right, which puts the translation in
 * m[12] to m[14]. Both projections map depth from the near to the far plane onto -1 to 1.
 */
#include "engine/math/Matrix4.h"

namespace Orvanne {

// The first three columns are the turned axes, each stretched by its scale: a point is scaled
// first, then turned, then moved.
Matrix4 Matrix4::Place(Vector3 position, Quaternion rotation, Vector3 scale)
{
    Vector3 x = rotation * Vector3::Right() * scale.x;
    Vector3 y = rotation * Vector3::Up() * scale.y;
    Vector3 z = rotation * Vector3::Forward() * scale.z;
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Perspective(float fieldOfView, float aspect, float nearPlane, float farPlane)
{
    float height = std::tan(fieldOfView * 0.5f * DegreesToRadians);
    float depth = farPlane - nearPlane;
    // The 1 in m[11] makes W the point's z. With planes at 1 and 3 the depth terms are 2 and -3: z
    // = 1 gives (2 - 3) / 1 = -1, and z = 3 gives (6 - 3) / 3 = 1.
    return {{1.0f / (height * aspect), 0, 0, 0, 0, 1.0f / height, 0, 0, 0, 0, (farPlane + nearPlane) / depth, 1, 0, 0,
             -2.0f * farPlane * nearPlane / depth, 0}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane)
{
    float width = right - left;
    float height = top - bottom;
    float depth = farPlane - nearPlane;
    // From left 0 to right 200, x = 50 becomes 50 * 0.01 - 1 = -0.5. W stays 1, so Project changes
    // nothing further.
    return {{2.0f / width, 0, 0, 0, 0, 2.0f / height, 0, 0, 0, 0, 2.0f / depth, 0, -(right + left) / width,
             -(top + bottom) / height, -(farPlane + nearPlane) / depth, 1}};
}

Matrix4 Matrix4::operator*(const Matrix4& o) const
{
    Matrix4 product;
    for (int column = 0; column < 4; ++column) {
        // Each column of the product is this matrix applied to that column of `o`, which is why
        // `o` acts first.
        const float* b = o.m + column * 4;
        for (int row = 0; row < 4; ++row) {
            product.m[column * 4 + row] = m[row] * b[0] + m[4 + row] * b[1] + m[8 + row] * b[2] + m[12 + row] * b[3];
        }
    }
    return product;
}

Bounds Matrix4::TransformBounds(const Bounds& box) const
{
    // Absolute values add up the farthest reach of the corners along each axis. A box with extents
    // of 1, turned 45 degrees about z, reaches about 1.41 in x and y.
    auto size = [](Vector3 axis, float by) {
        return Vector3{std::fabs(axis.x), std::fabs(axis.y), std::fabs(axis.z)} * by;
    };
    return {TransformPoint(box.center),
            size(Column(0), box.extents.x) + size(Column(1), box.extents.y) + size(Column(2), box.extents.z)};
}

Matrix4 Matrix4::Inverse() const
{
    // Cofactors from the 2x2 minors of the upper and the lower two rows.
    auto at = [this](int row, int column) { return m[column * 4 + row]; };
    // The determinant of columns a and b in `row` and the row below it. `s` takes rows 0 and 1,
    // `c` rows 2 and 3, both with the column pairs in the order 01, 02, 03, 12, 13, 23.
    auto minor = [&](int row, int a, int b) { return at(row, a) * at(row + 1, b) - at(row, b) * at(row + 1, a); };
    float s[6] = {minor(0, 0, 1), minor(0, 0, 2), minor(0, 0, 3), minor(0, 1, 2), minor(0, 1, 3), minor(0, 2, 3)};
    float c[6] = {minor(2, 0, 1), minor(2, 0, 2), minor(2, 0, 3), minor(2, 1, 2), minor(2, 1, 3), minor(2, 2, 3)};
    float determinant = s[0] * c[5] - s[1] * c[4] + s[2] * c[3] + s[3] * c[2] - s[4] * c[1] + s[5] * c[0];
    // Catches only an exact zero; a matrix that is nearly flat is still divided by its tiny
    // determinant.
    if (determinant == 0.0f) {
        return Identity();
    }
    Matrix4 inverse;
    auto set = [&](int row, int column, float value) { inverse.m[column * 4 + row] = value / determinant; };
    set(0, 0, at(1, 1) * c[5] - at(1, 2) * c[4] + at(1, 3) * c[3]);
    set(0, 1, -at(0, 1) * c[5] + at(0, 2) * c[4] - at(0, 3) * c[3]);
    set(0, 2, at(3, 1) * s[5] - at(3, 2) * s[4] + at(3, 3) * s[3]);
    set(0, 3, -at(2, 1) * s[5] + at(2, 2) * s[4] - at(2, 3) * s[3]);
    set(1, 0, -at(1, 0) * c[5] + at(1, 2) * c[2] - at(1, 3) * c[1]);
    set(1, 1, at(0, 0) * c[5] - at(0, 2) * c[2] + at(0, 3) * c[1]);
    set(1, 2, -at(3, 0) * s[5] + at(3, 2) * s[2] - at(3, 3) * s[1]);
    set(1, 3, at(2, 0) * s[5] - at(2, 2) * s[2] + at(2, 3) * s[1]);
    set(2, 0, at(1, 0) * c[4] - at(1, 1) * c[2] + at(1, 3) * c[0]);
    set(2, 1, -at(0, 0) * c[4] + at(0, 1) * c[2] - at(0, 3) * c[0]);
    set(2, 2, at(3, 0) * s[4] - at(3, 1) * s[2] + at(3, 3) * s[0]);
    set(2, 3, -at(2, 0) * s[4] + at(2, 1) * s[2] - at(2, 3) * s[0]);
    set(3, 0, -at(1, 0) * c[3] + at(1, 1) * c[1] - at(1, 2) * c[0]);
    set(3, 1, at(0, 0) * c[3] - at(0, 1) * c[1] + at(0, 2) * c[0]);
    set(3, 2, -at(3, 0) * s[3] + at(3, 1) * s[1] - at(3, 2) * s[0]);
    set(3, 3, at(2, 0) * s[3] - at(2, 1) * s[1] + at(2, 2) * s[0]);
    return inverse;
}

} // namespace Orvanne
