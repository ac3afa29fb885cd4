#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "game/cameras/CameraTypes.h"

#include <string>
#include <vector>

namespace Orvanne {
class Fields;
}

namespace Orvanne::Kestrune {

struct CameraChangedEventArgs;

/// Shows what lies beyond a place one at a time: its children.
class SkylineController final : public Component
{
public:
    void Created() override { Show(0); }

    /// The one before, or the next one; after the last comes the first.
    void SetSkyline(bool isPrevious);

private:
    void Show(int index);

    int _id = 0;
};

/// Has some of its children seen only by certain cameras: those that look that way.
///
///     "SkylinePointController": { "skylines": [ { "camera": "ActionCamera", "objects": ["Hills"] } ] }
class SkylinePointController final : public Component
{
public:
    struct SkylineInfoNode
    {
        CameraTypes CameraType = CameraTypes::None;
        std::vector<std::string> Skylines;

        static void Describe(Fields& fields);
    };

    static void Describe(Fields& fields);
    void Enabled() override;

    void Change(CameraTypes cameraType);

private:
    void OnCameraChanged(const CameraChangedEventArgs& args);

    std::vector<SkylineInfoNode> _skylines;
};

/// Other skies over a place, for who wants to see it in other weather.
class SkyboxSwitcher final : public Component
{
public:
    struct Sky
    {
        Color Top;
        Color Horizon;

        static void Describe(Fields& fields);
    };

    static void Describe(Fields& fields);

    void NextSkybox();

private:
    std::vector<Sky> _skyboxes;
    size_t _materialId = 0;
};

} // namespace Orvanne::Kestrune
