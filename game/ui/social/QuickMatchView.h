#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

namespace Orvanne::Kestrune {

class PlayerData;
class PriceView;
class ProductHint;

/// A rated match against whoever is looked at, now: for the hour's ball, for an advert or for a gem.
class QuickMatchView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(std::shared_ptr<PlayerData> opponent);
    void Frame() override;

private:
    void Refresh();
    void OnPlayClicked();
    void OnWatchClicked();
    static Task<> Watch(std::shared_ptr<PlayerData> opponent);

    std::shared_ptr<PlayerData> _opponent;
    Ref<PriceView> _price;
    Ref<SceneObject> _watch;
    Ref<ProductHint> _hint;
    int64_t _shownSecond = 0;
};

} // namespace Orvanne::Kestrune
