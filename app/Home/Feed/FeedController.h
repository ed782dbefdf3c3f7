#pragma once

#include "app/Home/Feed/FloatingGuideButton.h"
#include "app/Shared/Feed/CommunityPushHandler.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// A list of feed rows: it answers their taps, and lets no prompt cover rows that are there.
class FeedController : public ZQTableContentWithProxyViewController, public UIScrollViewDelegate {
    Q_OBJECT
    FIELD(Ref<FloatingGuideButton>, strategyBtn) // in some
public:
    void buildData() override;
    void buildUI() override;
    void handleTableCellEvent(const CellEvent& event) override;
    void showPromptViewForPromptType(int code) override;
    void scrollViewDidScroll(UIScrollView*) override;

private:
    const Ref<CommunityPushHandler> pushHandler = make<CommunityPushHandler>();
};
