#pragma once

#include "engine/sculpt/Skin.h"

#include <set>

namespace Orvanne {

/// Divides the triangles of a reduced skin where the surface of `border` runs across it, so that a colour or the cloth
/// can end there in a clean line. Only places and triangles of the first submesh are kept.
Mesh SplitAlong(const Mesh& skin, const Solid& border);
/// Keeps what lies within `frame`, with an open border. Before a skin is reduced.
Mesh CutOff(const Mesh& skin, const Solid& frame);
/// Separates what lies within `region`: its corners become vertices of their own and get `u` as their first texture
/// coordinate. Triangles must have been split along its border.
void Mark(Mesh& finished, const Solid& region, float u);
/// Cuts a finished surface open: triangles within `region` get other vertices in place of these, or of all without any
/// such. Gives back the number of the first new one.
size_t Part(Mesh& finished, const Solid& region, const std::set<uint32_t>& only = {});
/// Turns open borders of finished cloth inwards, so that it looks as thick as it is. `isLoose` closes what one sees
/// below a hem that hangs free.
void Hem(Mesh& cloth, float thickness, bool isLoose);

} // namespace Orvanne
