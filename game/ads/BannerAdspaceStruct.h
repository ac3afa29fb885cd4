#pragma once

#include "game/ads/Adspace.h"

namespace Orvanne::Kestrune {

/// The surfaces of a scene that belong to one set, in groups. One group is used at a time, and in it one surface.
class BannerAdspaceStruct
{
public:
    void Add(Adspace& adspace);

    /// None while there is no surface.
    Adspace* CurrentAdspace() const;
    bool IsLastAdspace() const;

    /// The first one when there are fewer.
    void SetGroup(size_t number);
    void Next() { SetGroup(_current + 1); }
    /// Of the same group, in turn: the one before shows nothing any more.
    void NextAdspace();
    void DeactivateAllGroups();

    /// The surface whose turn it is.
    void Activate(const std::shared_ptr<IBoardNetwork>& network);
    /// An advert stays until it has hung long enough.
    bool IsDue(bool isTime) const;
    /// If it is due, the next surface asks for an advert. Where nobody had any, that is one of another group.
    void Refresh(const std::shared_ptr<IBoardNetwork>& network, bool isTime);

private:
    struct BannerAdspaceGroup
    {
        int Number = 0;
        std::vector<Ref<Adspace>> Adspaces;
        size_t Current = 0;
    };

    std::vector<BannerAdspaceGroup> _groups;
    size_t _current = 0;
};

} // namespace Orvanne::Kestrune
