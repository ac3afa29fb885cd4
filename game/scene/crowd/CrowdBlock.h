#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"
#include "game/scene/stadium/Stands.h"

namespace Orvanne::Kestrune {

/// One part of the stands with its people. They are painted; the rows near the court turn into solid figures on solid
/// chairs when a camera comes near.
class CrowdBlock final : public Renderer
{
public:
    struct Spectator
    {
        Stands::Seat seat;
        /// One of `SpectatorPeople`.
        int person = 0;
        /// From 0 to 1: by it the shaders let him join in earlier or later than others.
        float own = 0.0f;
        float size = 1.0f;
        Color light;
    };
    struct Chair
    {
        Stands::Seat seat;
        float width = 0.0f;
        Color color;
    };
    enum class Figures
    {
        Never,
        Near,
        Always
    };

    /// What each of its materials is for.
    enum Part
    {
        Pictures,
        Models,
        Chairs
    };

    /// `near`: those who may be modelled, and where they sit.
    void Fill(const std::vector<Spectator>& far, std::vector<Spectator> near, std::vector<Chair> chairs,
              Figures figures);

    Bounds WorldBounds() const override { return _bounds; }
    void Draw(DrawList& list, const Camera& camera) override;

private:
    bool IsNear(const Camera& camera) const;

    std::vector<Spectator> _near;
    std::vector<Chair> _chairs;
    Figures _figures = Figures::Never;
    Bounds _bounds;
    Bounds _nearBounds;

    std::unique_ptr<Mesh> _farPictures;
    std::unique_ptr<Mesh> _nearPictures;
    // Made when a camera first comes near.
    std::unique_ptr<Mesh> _models;
    std::unique_ptr<Mesh> _chairModels;
};

} // namespace Orvanne::Kestrune
