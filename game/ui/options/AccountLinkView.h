#pragma once

#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// A service whose account can be linked to the player, so that he finds his player on any device.
class AccountLinkView final : public Component
{
public:
    static void Describe(Fields& fields);

    /// As the player wishes: when the account has another player, he is asked which of them he wants to be.
    static Task<> Link(std::string authType);

    void Enabled() override;

private:
    void Refresh();
    void OnSigninClicked();
    void OnUnlinkClicked();
    Routine Follow(Task<> work);

    /// "gpgames".
    std::string _authType;
    Ref<SceneObject> _link;
    Ref<SceneObject> _unlink;
    Ref<SceneObject> _linked;
    Ref<SceneObject> _progress;
    bool _isWorking = false;
};

} // namespace Orvanne::Kestrune
