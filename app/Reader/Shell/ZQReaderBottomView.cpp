/*
 * Sets up the bar at the foot of the reader: the look of its slider, a row of buttons that depends
 * on the book, and the switch between slider and waiting label while pages are counted.
 * addButtonsForBook must run before setIsNightMode, which changes the night button made there.
 */
#include "app/Reader/Shell/ZQReaderBottomView.h"

#include "app/Common/ZQ50AppSettings.h"
#include "app/Reader/Shell/ReaderBarLook.h"
#include "app/Reader/Shell/ReaderFunctionButton.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderBottomView)

namespace {
constexpr double buttonWidth = 40;
}

ZQReaderBottomView::ZQReaderBottomView(const QRectF& frame) : ZQXibView(frame) {
    loadView();
    setBackgroundColor(ReaderBarLook::background);
    edgeView->setBackgroundColor(ReaderBarLook::edge);
    progressSlider->setMinimumTrackImage(UIImage::imageNamed("iPhone_progress_front"), UIControl::Normal);
    progressSlider->setMaximumTrackImage(UIImage::imageNamed("iPhone_progress_bg"), UIControl::Normal);
    progressSlider->setThumbImage(UIImage::imageNamed("iPhone_progress_ball"), UIControl::Normal);
}

void ZQReaderBottomView::addButtonsForBook(const ZQEBook& book) {
    categoryBtn = make<ReaderFunctionButton>("目录", "iPhone_bottom_bookmark");
    settingBtn = make<ReaderFunctionButton>("设置", "iPhone_bottom_fontsize");
    if (!book.imported) commentBtn = make<ReaderFunctionButton>("评论", "iPhone_bottom_bbs");
    nightModeBtn = make<ReaderFunctionButton>("夜间", "iPhone_bottom_moon");
    // Listening needs both the app's setting and an import type that comes before Pdf in the
    // enumeration.
    if (ZQ50AppSettings::settings().iphoneListeningBook && book.importType < ZQEBook::Pdf)
        ttsButton = make<ReaderFunctionButton>("听书", "iPhone_bottom_tts");

    QList<Ref<UIButton>> buttons{categoryBtn, settingBtn, commentBtn, nightModeBtn, ttsButton};
    // Buttons that weren't made are null here; without them the rest share the strip evenly.
    buttons.removeAll(nullptr);
    const double slot = buttonStrip->width() / double(buttons.size());
    for (int i = 0; i < buttons.size(); ++i) {
        // Each button sits in the middle of its slot: five on a strip 320 wide have slots of 64,
        // so they start at 12, 76 and so on.
        buttons[i]->setFrame({slot * i + (slot - buttonWidth) / 2, 0, buttonWidth, buttonStrip->height()});
        buttonStrip->addSubview(buttons[i]);
    }
}

void ZQReaderBottomView::setIsNightMode(bool isNightMode) {
    // Image and title name the mode that a tap leads to, not the present one.
    nightModeBtn->setImage(UIImage::imageNamed(isNightMode ? "iPhone_bottom_sun" : "iPhone_bottom_moon"));
    nightModeBtn->setTitle(isNightMode ? "日间" : "夜间");
}

void ZQReaderBottomView::setIsCounting(bool isCounting) {
    progressSlider->setHidden(isCounting);
    caculatingTipLabel->setHidden(!isCounting);
}

#include "moc_ZQReaderBottomView.cpp"
