/*
 * Lets the user edit the text of a Weibo share and hands it back through the written task instead
 * of posting it. buildUI sets the text, ties it to a draft, fills the preview and follows the
 * keyboard. send completes the task and leaves, while the back button leaves without completing
 * it. The opener has to set text, the long picture switch and the preview's fields before buildUI
 * reads them.
 */
#include "app/Shared/Sharing/Weibo/ShareToSinaViewController.h"

#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(ShareToSinaViewController)

namespace {
constexpr qsizetype longestWeibo = 130;
}

void ShareToSinaViewController::buildUI() {
    ZQViewController::buildUI();
    // As the only page of its stack it has nothing beneath it to return to, so it needs a back
    // button of its own.
    if (navigationController() && navigationController()->viewControllers().size() == 1) {
        const auto back = itemWithImageName("icon_back");
        setCommand(back.get(), Command::withBlock(this, [this](const QVariant&) { goBack(); }));
        navigationItem()->setLeftBarButtonItem(back);
    }
    textView->setText("#Velmora读书app# " + text);
    // Keyed by the incoming text, so shares with different texts do not mix their drafts. The
    // leading :: is needed because this class has a Draft of its own. showText comes after, as it
    // styles whatever the view then holds.
    keepEdit(::Draft::of("weiboDraft " + text), *textView);
    showText();
    showPreview();
    generateLongWeibo->setHidden(!bGenerateLongWeibo);
    generateLongWeibo->setSelected(bGenerateLongWeibo);

    // The page makes its own room for the keyboard below, so the shared manager must not move it
    // as well.
    KeyboardManager::shared().disableInViewControllerClass(staticMetaObject);
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const Notification& news) {
        makeRoomForKeyboard(news.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height());
    });
    center.addObserver(this, UIKeyboardWillHideNotification,
                       [this](const Notification&) { makeRoomForKeyboard(0); });
}

void ShareToSinaViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    textView->becomeFirstResponder();
}

void ShareToSinaViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    view()->endEditing();
}

void ShareToSinaViewController::showText() {
    NSParagraphStyle paragraph;
    paragraph.lineSpacing = 13;
    // Connected before the text is set, because showCount is run by this signal alone.
    connect(textView.get(), &UITextView::textChanged, this, &ShareToSinaViewController::showCount);
    // Font and color are read back from the view, so that only the line spacing changes.
    textView->setAttributedText(NSAttributedString(
        textView->text(), {{NSFontAttributeName, QVariant::fromValue(textView->font())},
                           {NSForegroundColorAttributeName, textView->textColor()},
                           {NSParagraphStyleAttributeName, QVariant::fromValue(paragraph)}}));
    textView->setSelectedRange({textView->text().size(), 0});
}

void ShareToSinaViewController::showPreview() {
    setCollapsed(coverView.get(), !isHasCoverView);
    coverView->setHidden(!isHasCoverView);
    if (!isHasCoverView) return;
    // The image at hand goes in first and is then passed on together with the address.
    if (coverImage) bookCoverImageView->setImage(coverImage);
    if (!coverImageStr.isEmpty())
        bookCoverImageView->setImageWithURL(coverImageStr, bookCoverImageView->image());
    subTitleLabel->setText(subTitle);
    subDescriptionLabel->setText(subDescription);
}

void ShareToSinaViewController::showCount() {
    // 125 characters leave 5, shown as "5字剩余"; 133 give -3, shown in red as "内容已超出3字".
    const qsizetype left = longestWeibo - textView->text().size();
    textCount->setText(left < 0 ? QString("内容已超出%1字").arg(-left) : QString("%1字剩余").arg(left));
    textCount->setTextColor(left < 0 ? QColor(255, 0, 0) : QColor(153, 153, 153));
}

void ShareToSinaViewController::makeRoomForKeyboard(double height) {
    // A keyboard of height 300 sets -300, which lifts the lower edge; hiding it sets 0 again.
    scrollviewBottomConstraint->setConstant(-height);
    view()->layoutIfNeeded();
}

void ShareToSinaViewController::toggleLongWeibo() {
    bGenerateLongWeibo = !bGenerateLongWeibo;
    generateLongWeibo->setSelected(bGenerateLongWeibo);
}

void ShareToSinaViewController::showPhotoBrowserViewController() {
    view()->endEditing();
    // Until the picture is ready, a tap only closes the keyboard. The browser later gets this same
    // result through photoBrowserPlaceholderImage.
    if (!imageTask.result()) return;
    const auto browser = make<PhotoBrowser>();
    browser->delegate = this;
    browser->imageCount = 1;
    browser->imageRect = coverView->convertRectToView(coverView->bounds(), nullptr);
    browser->show();
}

void ShareToSinaViewController::send() {
    // Typing may go beyond the limit; it is enforced only here, and exactly 130 still passes.
    if (textView->text().size() > longestWeibo) {
        ZQHUD::alertWithMessage("最大字数超过了微博的限制，无法提交");
        return;
    }
    if (written.complete({textView->text(), bGenerateLongWeibo})) // the leaving page may be tapped again
        goBack();
}

void ShareToSinaViewController::goBack() {
    UINavigationController* stack = navigationController();
    // Mirrors the test in buildUI: the only page closes its whole stack, any other returns to the
    // one beneath.
    if (stack->viewControllers().size() == 1)
        stack->dismissViewController(true);
    else
        stack->popViewController(true);
}

#include "moc_ShareToSinaViewController.cpp"
