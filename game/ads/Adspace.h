#pragma once

#include "engine/graphics/Picture.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Task.h"
#include "services/IBoardNetwork.h"

#include <memory>
#include <optional>
#include <vector>

namespace Orvanne {
class Fields;
struct Ray;
} // namespace Orvanne

namespace Orvanne::Kestrune {

/// A surface that can show adverts, in one place or in several that are filled together.
class Adspace : public Component
{
public:
    /// In the middle of the picture, beside that, and where pictures move.
    enum class Sets
    {
        Central,
        Side,
        Video
    };

    Sets Set = Sets::Central;
    /// Of those in a set that have the same number, one is used at a time.
    int Group = 0;

    static void Describe(Fields& fields);

    /// Asks for other adverts. They are seen as soon as they have come, or when the surface can change unseen.
    void Activate(std::shared_ptr<IBoardNetwork> network);
    /// Looks as if there were no adverts.
    void Deactivate();
    /// Nobody has answered yet.
    bool IsWaiting() const;
    bool HasActiveBanner() const;
    /// Whoever was here has looked at it. Who pays hears it once for each advert.
    void Impression();
    /// Who sells the advert that is met hears of it. False when there is none.
    bool Touch(const Ray& ray);

protected:
    explicit Adspace(size_t places) : _places(places) {}

    /// It is time to `Take` what there is.
    virtual void Show() = 0;
    virtual void Hide() = 0;
    /// Which place the ray meets; none when it passes them by.
    virtual std::optional<size_t> PlaceAt(const Ray& ray) const = 0;
    /// Pictures of that size; none when there is no advert for the place.
    const std::vector<Picture>& Take(size_t place, int width, int height);
    bool Touch(size_t place);

private:
    struct Place
    {
        bool IsDue = false;
        std::optional<Task<std::vector<Picture>>> Next;
        std::vector<Picture> Shown;
        bool WasSeen = false;
    };

    std::string IdOf(size_t place) const;

    std::shared_ptr<IBoardNetwork> _network;
    std::vector<Place> _places;
};

} // namespace Orvanne::Kestrune
