/*
 * Shows the reader's hints, each guarded by a stored flag that is set as the hint appears. They
 * form two chains: the first tip leads to the one about listening and then off the page, the
 * settings tip leads to the question where to start next time. The category and brightness hints
 * stand alone as bands. coverPage tells whether a tip has covered the page, so that didLeavePage
 * is called only after one has.
 */
#include "app/Reader/Tips/ReaderTips.h"

#include "app/Common/ZQ50AppSettings.h"
#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Tips/ZQReaderTipView.h"
#include "app/Reader/Tips/ZQTTSTipView.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

namespace {
void setWhereToGo(void (*setting)()) {
    setting();
    ZQHUD::alertWithMessage("您可以在“设置-->更多设置”中设置自动打开功能是否开启");
}
}

std::function<void()> ReaderTips::continuation(void (ReaderTips::*next)()) {
    // A tip may close after this object is gone or the reader has left the screen; the chain then
    // simply stops.
    return [self = QPointer(this), next] {
        if (self && self->reader.isOnScreen()) (self->*next)();
    };
}

void ReaderTips::showReaderTipIfNecessary() {
    // When the first tip was shown before, the chain goes straight on to the next one.
    if (ZQGlobal::hasOpenNewReader()) return showTTSTipIfNecessary();
    coverPage = true;
    ZQGlobal::setHasOpenNewReader(true);
    make<ZQReaderTipView>()->showInView(reader.view(), continuation(&ReaderTips::showTTSTipIfNecessary));
}

void ReaderTips::showTTSTipIfNecessary() {
    const Ref<UIButton> button = controls.bottomView->ttsButton;
    const bool canListen = button && !book.imported && ZQ50AppSettings::settings().iphoneListeningBook;
    // The flag is not yet set on this path, so a book that cannot be listened to leaves the tip
    // for a later one.
    if (ZQGlobal::isAlreadyShowTTSTip() || !canListen) return leavePage();
    coverPage = true;
    ZQGlobal::setIsAlreadyShowTTSTip(true);
    make<ZQTTSTipView>(button)->play(reader.view());
    // The bars come back a tenth of a second before the animation's time is up, and the page is
    // released with them.
    mainQueueAfter(ZQTTSTipView::duration - 0.1, this, [this] {
        controls.setHidden(false, true);
        leavePage();
    });
}

void ReaderTips::leavePage() {
    // The exchange makes a second call do nothing, and a chain that showed no tip stays silent.
    if (std::exchange(coverPage, false)) didLeavePage();
}

void ReaderTips::showSettingTipIfNecessary() {
    if (ZQGlobal::isAlreadyShowSettingTip()) return showOpenLastReadTip();
    ZQGlobal::setIsAlreadyShowSettingTip(true);
    const UIView& icon = *controls.bottomView->settingBtn->imageView();
    const QPointF middle = icon.convertPointToView(icon.bounds().center(), reader.view());
    const QRectF ring(middle - QPointF(20, 22), QSizeF(40, 40)); // clear of the title below
    // With the icon's middle at (300, 600) the ring spans 578 to 618 in height. The explanation
    // begins at (220, 463) and ends at 573, 5 above the ring.
    const QRectF explanation(ring.topLeft() - QPointF(60, 115), QSizeF(200, 110));
    const auto tip = make<ZQHelperView>(
        QList{UIImage::imageNamed("iPhone_tishi_15"), UIImage::imageNamed("iPhone_tishi_07")},
        QList{ring, explanation}, QColor(0, 0, 0, 178));
    tip->setFrame(reader.view()->bounds());
    // Ring and explanation both keep their distance from the bottom, where the icon is, when the
    // view changes its height.
    for (int image : {0, 1})
        tip->setAutoresizingMaskForImageView(UIView::FlexibleTopMargin, image);
    tip->autoDismiss = false;
    tip->showInView(reader.view(), continuation(&ReaderTips::showOpenLastReadTip));
}

void ReaderTips::showOpenLastReadTip() {
    // The setting is written only by the answers, so withdrawing the question chooses nothing.
    if (ZQBSUserDefaults::isHasSetWhereToGo()) return;
    question =
        askInAlert(this, "提示", "下次开启时，您希望Velmora读书：",
                   {{"打开上次阅读", [] { setWhereToGo(ZQBSUserDefaults::setWhereToGoSettingLastReadBook); }},
                    {"进入书架", [] { setWhereToGo(ZQBSUserDefaults::setWhereToGoSettingBookShelf); }}})
            .get();
}

// The pointer is emptied before the alert is withdrawn; a question is no longer held here
// afterwards.
void ReaderTips::withdrawQuestion() { withdraw(std::exchange(question, nullptr)); }

void ReaderTips::showCategoryTipIfNecessary() {
    if (ZQGlobal::isAlreadyShowCategoryTip()) return;
    ZQGlobal::setIsAlreadyShowCategoryTip(true);
    showBand("iPhone_tishi_03", 0);
}

void ReaderTips::showBightnessTipIfNecessary() {
    if (ZQGlobal::isAlreadyShowBrightnessTip()) return;
    ZQGlobal::setIsAlreadyShowBrightnessTip(true);
    showBand("iPhone_tishi_22", 60);
}

void ReaderTips::showBand(const QString& image, double aboveMiddle) {
    constexpr double height = 60;
    UIView* view = reader.view();
    // In a view 660 high the band starts at 300, or at 240 when it is to stand 60 above the
    // middle.
    const QRectF frame(0, (view->height() - height) / 2 - aboveMiddle, view->width(), height);
    const auto tip =
        make<ZQHelperView>(QList{UIImage::imageNamed(image)}, QList{frame}, QColor(Qt::transparent));
    tip->setFrame(view->bounds());
    // The band stretches with the width and keeps its height, while the space above and below
    // takes up a change of size.
    tip->setAutoresizingMaskForImageView(
        UIView::FlexibleWidth | UIView::FlexibleTopMargin | UIView::FlexibleBottomMargin, 0);
    tip->showInView(view);
}
