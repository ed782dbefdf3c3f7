#pragma once

#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "platform/ui/components/PopupController.h"

class ShareView;
class UIViewController;

// The one pop-up through which everything is shared. The parent is the screen from which the channels open
// their pages.
class SharePopupController : public PopupController {
    Q_OBJECT
public:
    static SharePopupController& shareController();

    void shareWithInfo(const Ref<ShareInfo>& info, UIViewController* parent);
    // With these channels switched off.
    void screeningShareChannelWithInfo(const Ref<ShareInfo>& info, UIViewController* parent,
                                       const QList<ShareChannel>& closedChannels);
    // Without the pop-up, for screens with channel buttons of their own.
    void shareWithInfo(const Ref<ShareInfo>& info, ShareChannel channel, UIViewController* parent);

private:
    explicit SharePopupController(const Ref<ShareView>& view);
    ~SharePopupController() override;

    void prepareFor(const Ref<ShareInfo>& info, UIViewController* parent);
    void choose(ShareChannel channel, const Ref<ShareInfo>& info, const QPointer<UIViewController>& parent);

    const Ref<ShareView> shareView;
};
