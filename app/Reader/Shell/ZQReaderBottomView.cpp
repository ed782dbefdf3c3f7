#include "app/Reader/Shell/ZQReaderBottomView.h"

#include "app/Common/ZQ50AppSettings.h"
#include "app/Reader/Shell/ReaderBarLook.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderBottomView)

namespace {

constexpr double buttonWidth = 40;

// Its title stands below its icon.
class FunctionButton : public UIButton {
public:
    FunctionButton(const QString& title, const QString& imageName) {
        setTitle(title);
        setImage(UIImage::imageNamed(imageName));
        setTitleColor(Qt::white);
        setHighlightedTitleColor(Qt::lightGray);
        setFont(UIFont::systemFontOfSize(12));
        titleLabel()->setTextAlignment(NSTextAlignment::Center);
        setExclusiveTouch(true);
        touchOutsets = makeInsets(4, 12, 4, 12);
    }

    QRectF imageRectForContentRect(const QRectF& content) const override {
        return {content.center().x() - iconSide / 2, content.top(), iconSide, iconSide};
    }
    QRectF titleRectForContentRect(const QRectF& content) const override {
        return {content.left(), content.top() + iconSide + 3, content.width(), 17};
    }

private:
    static constexpr double iconSide = 24;
};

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
    categoryBtn = make<FunctionButton>("目录", "iPhone_bottom_bookmark");
    settingBtn = make<FunctionButton>("设置", "iPhone_bottom_fontsize");
    if (!book.imported) commentBtn = make<FunctionButton>("评论", "iPhone_bottom_bbs");
    nightModeBtn = make<FunctionButton>("夜间", "iPhone_bottom_moon");
    if (ZQ50AppSettings::settings().iphoneListeningBook && book.importType < ZQEBook::Pdf)
        ttsButton = make<FunctionButton>("听书", "iPhone_bottom_tts");

    QList<Ref<UIButton>> buttons{categoryBtn, settingBtn, commentBtn, nightModeBtn, ttsButton};
    buttons.removeAll(nullptr);
    const double slot = buttonStrip->width() / double(buttons.size());
    for (int i = 0; i < buttons.size(); ++i) {
        buttons[i]->setFrame({slot * i + (slot - buttonWidth) / 2, 0, buttonWidth, buttonStrip->height()});
        buttonStrip->addSubview(buttons[i]);
    }
}

void ZQReaderBottomView::setIsNightMode(bool isNightMode) {
    nightModeBtn->setImage(UIImage::imageNamed(isNightMode ? "iPhone_bottom_sun" : "iPhone_bottom_moon"));
    nightModeBtn->setTitle(isNightMode ? "日间" : "夜间");
}

void ZQReaderBottomView::setIsCounting(bool isCounting) {
    progressSlider->setHidden(isCounting);
    caculatingTipLabel->setHidden(!isCounting);
}

#include "moc_ZQReaderBottomView.cpp"
