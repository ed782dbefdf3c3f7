/*
 * Shows one bubble at a time, on an overlay that fills the window and takes the next touch. A tap
 * or a pan there ends in hidePopTip, which removes both bubble and overlay.
 */
#include "app/Shared/PopTip/PopTip.h"

#include "app/Shared/PopTip/PopTipView.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"

namespace {
QString titleOfMasterLevel(qint64 level) {
    // Levels count from 1 and the list from 0, so level 1 gives "新晋吧主" and level 5 "钻石吧主". For 0
    // or 6 value() returns an empty string, which the callers take as no badge and no bubble.
    return QStringList{"新晋吧主", "白银吧主", "黄金吧主", "铂金吧主", "钻石吧主"}.value(level - 1);
}

Ref<UIView> addTipOverlay(UIWindow& window) {
    const auto overlay = make<UIView>(window.bounds());
    const auto hide = [](UIGestureRecognizer&) { hidePopTip(); };
    overlay->addGestureRecognizer(make<UITapGestureRecognizer>(overlay.get(), hide));
    overlay->addGestureRecognizer(make<UIPanGestureRecognizer>(overlay.get(), hide));
    setWayOut(*overlay, overlay, hidePopTip);
    window.addSubview(overlay);
    return overlay;
}
}

UIImage barManagerBadge(qint64 level) {
    if (titleOfMasterLevel(level).isEmpty()) return {};
    return UIImage::imageNamed(QString("barManagerTitle%1").arg(level));
}

void showPopTipWithLevel(UIView* badge, qint64 level) {
    if (const QString title = titleOfMasterLevel(level); !title.isEmpty()) showPopTip(badge, title);
}

void showPopTip(UIView* anchor, const QString& text) {
    if (!anchor->window()) return;
    // The bubble is shared, so showing it again would move it to the new overlay and leave the
    // former one in the window, with nothing to find it by.
    hidePopTip();
    anchor->setExclusiveTouch(true);
    const auto overlay = addTipOverlay(*anchor->window());
    PopTipView::sharePopTip().show(text, anchor->convertRectToView(anchor->bounds(), overlay.get()),
                                   *overlay);
}

void hidePopTip() {
    // The overlay is known only as the bubble's superview, so it must be read before the bubble is
    // detached.
    const Ref<UIView> overlay = PopTipView::sharePopTip().superview();
    PopTipView::hideTipView();
    if (overlay) overlay->removeFromSuperview();
}
