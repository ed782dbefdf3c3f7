/*
 * Shows the chosen books, takes a short message, and turns both into a packet on the server. A
 * confirmed tap sends the ids and the message; the packet id that comes back goes to handOver,
 * which posts it to the chat or opens the share pop-up, and then leave closes the page. The
 * hand-over happens after a delay and may outlive this page, so it works on copies and on the
 * navigation stack. The rest keeps the message box within its limits and above the keyboard.
 */
#include "app/IM/Gifts/ZQSendBookConfirmViewController.h"

#include "app/Common/SignInFirst.h"
#include "app/IM/Notifications.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/Shared/Gifts/GiftViews.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(ZQSendBookConfirmViewController)

namespace {
constexpr int longestAdvice = 30;

Ref<ShareInfo> shareInfoOfGift(const QList<Ref<ZQCloudBook>>& books, const QString& packetId,
                               const QString& advice) {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::BookGift;
    info->summary = QString("Duang~你在Velmora读书的小伙伴精心挑选了%1本好书赠给你哦！快来戳我查看吧！")
                        .arg(books.size());
    info->shareReson = advice;
    // A gift without books simply has no picture, as first() must not be called on an empty list.
    if (!books.isEmpty()) info->imageURL = books.first()->coverPic;
    info->routeInfo->mediaPacketId = packetId;
    info->routeInfo->sendBooksCount = books.size();
    // At most three titles are named, and mid stops early if there are fewer. Five books A to E
    // give 《A》《B》《C》等.
    for (const auto& book : books.mid(0, 3))
        info->routeInfo->sendBookSyncInfo += QString("《%1》").arg(book->title);
    info->routeInfo->sendBookSyncInfo += "等";
    return info;
}
}

Schemes ZQSendBookConfirmViewController::schemes() const {
    return {{"books", {Scheme::Optional, "NSArray"}}, {"fromIM", {Scheme::Optional, "NSNumber"}}};
}

void ZQSendBookConfirmViewController::buildUI() {
    GiftGridViewController::buildUI();
    textView->setDelegate(this);
    keepEdit(Draft::of("giftDraft"), *textView);
    // This page moves its bottom view itself, so the shared keyboard manager has to keep out or
    // both would shift the content.
    KeyboardManager::shared().disableInViewControllerClass(staticMetaObject);
    for (const QString& change : {UIKeyboardWillShowNotification, UIKeyboardWillChangeFrameNotification,
                                  UIKeyboardWillHideNotification})
        NotificationCenter::shared().addObserver(
            this, change, [this](const Notification& note) { moveBottomViewForKeyboardNotification(note); });
}

void ZQSendBookConfirmViewController::moveBottomViewForKeyboardNotification(const Notification& keyboard) {
    const double top = keyboard.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().top();
    // The offset is how far the keyboard reaches above the bottom of the screen. On a screen 800
    // high, a keyboard with its top at 500 gives -300; one that has slid away has its top at 800
    // and gives 0. The minimum keeps the view from being pushed below its resting place.
    bottomViewLayoutConstraint->setConstant(std::min(0.0, top - UIScreen::mainScreen().bounds().height()));
    UIView::animate(keyboard.userInfo[UIKeyboardAnimationDurationUserInfoKey].toDouble(),
                    [this] { view()->layoutIfNeeded(); });
}

void ZQSendBookConfirmViewController::textViewDidChange(UITextView*) {
    // While an input method is still composing, the text is provisional and cutting it would break
    // the input, so the limit waits until the marked text is settled. The cut may not split a
    // character made of several code units.
    if (!textView->markedTextRange() && textView->text().size() > longestAdvice)
        textView->setText(cutToWholeCharacters(textView->text(), longestAdvice));
    constexpr double oneLine = 34, twoLines = 52;
    const double needed = textView->sizeThatFits({textView->bounds().width(), twoLines}).height();
    // The box grows with the text between its two bounds: a needed height of 40 is used as it is,
    // 20 becomes 34 and 70 becomes 52.
    textViewHeight->setConstant(std::clamp(needed, oneLine, twoLines));
}

Ref<UICollectionViewCell> ZQSendBookConfirmViewController::cellForItem(UICollectionView*,
                                                                       const NSIndexPath& path) {
    return bookCell(books[path.row]->title, books[path.row]->coverPic);
}

Ref<UICollectionReusableView>
ZQSendBookConfirmViewController::viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                             const NSIndexPath&) {
    const auto header = collectionView->dequeueReusableSupplementaryView("ZQSendBookConfirmViewHeaderView");
    // The cast holds only as long as this identifier is registered with that header class.
    static_cast<ZQSendBookConfirmViewHeaderView&>(*header).showCount(books.size());
    return header;
}

void ZQSendBookConfirmViewController::confirmBtnClicked() {
    view()->endEditing(true);
    if (!isSignedInOrLogIn()) return; // the login may have run out meanwhile
    QStringList ids;
    for (const auto& book : books)
        ids << book->mediaId;
    const QString typed = textView->text().trimmed();
    // A message of nothing but spaces counts as empty, and the placeholder the user saw is sent in
    // its place.
    const QString advice = typed.isEmpty() ? textView->placeholder() : typed;
    const auto packing =
        sendOnce(*this, "pack", [&] { return ZQ50API::getMediaPacketIdWithMediaIds(ids, advice); });
    // Taken now because the page may have left its stack when the answer comes. The QPointer turns
    // null if the stack itself is destroyed meanwhile.
    const QPointer stack = navigationController();
    keepWhile(this, showLoadingWhile(this, packing))
        .then(this, [=, this](const Ref<ZQMediaPacketIdRequest>& answer) {
            handOver(answer->mediaPacketId, advice, stack);
            // Only the topmost page may close itself; otherwise the pop would hit a page that the
            // user has opened since.
            if (navigationController() && navigationController()->topViewController() == this) leave();
        });
}

void ZQSendBookConfirmViewController::handOver(const QString& packetId, const QString& advice,
                                               const QPointer<UINavigationController>& stack) {
    const auto info = shareInfoOfGift(books, packetId, advice);
    const QVariantMap receipt{{"receiver", QVariant::fromValue(receiver)}};
    // The delayed step is tied to the stack, not to this page, which leave may have removed by
    // then. That is why fromIM is copied and the share info is built beforehand.
    mainQueueAfter(afterClosing, stack, [=, toChat = fromIM] {
        if (toChat) return NotificationCenter::shared().post(SendBookInIMNotification, info.get(), receipt);
        SharePopupController::shareController().shareWithInfo(info, stack);
    });
}

void ZQSendBookConfirmViewController::leave() {
    UINavigationController* stack = navigationController();
    const auto pages = stack->viewControllers();
    // Closing also skips the page where the books were picked. From chat, picker and this page it
    // returns to the chat; if another page lies beneath, it goes back just one step. The size
    // check keeps the index of the third page from the end valid.
    if (pages.size() >= 3 && pages[pages.size() - 2]->inherits("ZQSendBookViewController"))
        stack->popToViewController(pages[pages.size() - 3].get(), true);
    else
        stack->popViewController(true);
}

#include "moc_ZQSendBookConfirmViewController.cpp"
