#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/core/Subscription.h"
#include "platform/ui/UILabel.h"

// A small page that shows where a tap turns pages.
class ZQReaderFlipModeTipView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, nextPageTipLabel2) // the band at the foot, for one hand
public:
    ZQReaderFlipModeTipView() : ZQReaderFlipModeTipView(QRectF()) {}
    explicit ZQReaderFlipModeTipView(const QRectF& frame);

    bool isSingleHandMode() const { return !nextPageTipLabel2->isHidden(); }
    void setIsSingleHandMode(bool isSingleHand) { nextPageTipLabel2->setHidden(!isSingleHand); }

    void showInView(UIView* view, double hideAfterDelay = 3); // the latest call's delay holds
    void hide();

private:
    Subscription hiding;
};
