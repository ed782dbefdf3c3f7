/*
 * Lets the user write a post, with stars if it is about a book, and publishes it. The text fields,
 * the picture strip and the rating all work on the draft of one composer, whose changes come back
 * through showDraft. Return in a text field moves on or publishes, and publish checks the draft
 * before it sends. Success completes the opener's task and closes the page; leaving without
 * publishing keeps the draft.
 */
#include "app/BookBar/Publish/PublishPostController.h"

#include "app/Common/SignInFirst.h"
#include "app/Services/Posting/Composing.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/Stacked.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(PublishPostController)

namespace {
constexpr int longestPostTitle = 20;
constexpr double roomForPictures = 185;
}

Schemes PublishPostController::schemes() const {
    return {{"barID", {Scheme::Required, "NSString"}},
            {"objectID", {Scheme::Optional, "NSString"}},
            {"published", {Scheme::Optional, "id"}}};
}

void PublishPostController::buildData() {
    ZQViewController::buildData();
    // This page moves its own layout in followKeyboard, so the shared manager must not shift it as
    // well.
    KeyboardManager::shared().disableInViewControllerClass(staticMetaObject);
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const Notification& change) {
        followKeyboard(change.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height(), change.userInfo);
    });
    center.addObserver(this, UIKeyboardWillHideNotification,
                       [this](const Notification& change) { followKeyboard(0, change.userInfo); });
}

void PublishPostController::buildUI() {
    ZQViewController::buildUI();
    // Without a book there is nothing to rate, so the stars take no room.
    setCollapsed(starSuperView.get(), objectID.isEmpty());
    titleTextView->setDelegate(this);
    contentTextView->setDelegate(this);
    composer = make<PostComposer>(this);
    composer->write(*titleTextView, "title");
    composer->write(*contentTextView);
    pictures = make<PictureStrip>(myCollectionView, composer->draft, PostComposer::mostPictures,
                                  PictureStrip::AddingCell);
    composer->draft->follow(this, [this] { showDraft(); });
    showLoadingWhile(this, composer->draft->sending()); // it may be on its way from an earlier page
    connect(starRatingView.get(), &StarRatingView::valueChanged, this,
            [this] { composer->rate(objectID, int(starRatingView->value())); });
    const auto* business = composer->publishBusiness.get();
    connect(business, &BarPubishPostBusiness::ratingSuccessChanged, this, [=, this] {
        if (business->ratingSuccess()) ZQHUD::alertWithMessage("评分成功", view());
    });
}

void PublishPostController::showDraft() {
    imageNumberLabel->setText(
        QString("%1/%2").arg(composer->draft->pictures().size()).arg(PostComposer::mostPictures));
    // Set only when it differs, so that a rating which came from the view isn't written back into
    // it.
    if (const int stars = composer->starsFor(objectID); stars != int(starRatingView->value()))
        starRatingView->setValue(stars);
}

void PublishPostController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // The exchange gives the old value: false on the first appearance, true later. Coming back
    // from a page on top thus neither scrolls nor moves the focus.
    if (std::exchange(hasAppeared, true)) return;
    pictures->scrollToLast(false);
    titleTextView->becomeFirstResponder();
}

void PublishPostController::viewDidDisappear(bool animated) {
    ZQViewController::viewDidDisappear(animated);
    // Being covered by another page isn't leaving, and a draft on its way is not announced as
    // saved.
    if (!isStacked(*this) && composer->hasContent() && !composer->draft->isOnItsWay())
        tellWhetherDraftIsSaved();
}

void PublishPostController::followKeyboard(double height, const QVariantMap& change) {
    // The room never shrinks below that of the pictures: a keyboard of 300 gives 300, a hidden one
    // 185.
    heightContraint->setConstant(std::max(height, roomForPictures));
    UIView::animate(change[UIKeyboardAnimationDurationUserInfoKey].toDouble(),
                    [this] { view()->layoutIfNeeded(); });
}

void PublishPostController::goBack() { leaveComposingPage(*this, composer->hasContent(), Leaving::Keeps); }

bool PublishPostController::textViewShouldChangeText(UITextView* input, NSRange, const QString& replacement) {
    // Only a lone line break is caught, as the Return key sends it. Longer pasted text passes and
    // is put right in textViewDidChange.
    if (replacement != "\n") return true;
    // Return in the title moves to the content while that is blank; in all other cases it
    // publishes. The break itself is never inserted.
    const bool leadsOn = input == titleTextView.get() && contentTextView->text().trimmed().isEmpty();
    leadsOn ? void(contentTextView->becomeFirstResponder()) : publish();
    return false;
}

void PublishPostController::textViewDidChange(UITextView* input) {
    // A title has one line, also when it is pasted.
    if (const QString text = input->text(); input == titleTextView.get() && text.contains('\n'))
        input->setText(QString(text).replace('\n', ' '));
    // Comes after the line breaks are replaced, so the limit applies to the title as it will
    // stand: "a\nb" is counted as "a b".
    cutToLimit(*input, input == titleTextView.get() ? longestPostTitle : PostComposer::longestText, view());
    input->setTextColor(input->textColor()); // takes the marks of forbidden words away
}

void PublishPostController::publish() {
    const Draft& draft = *composer->draft;
    // Keeps a second press from sending the same draft twice.
    if (draft.isOnItsWay()) return;
    // Pictures or text suffice. A title alone doesn't, and blanks count as no text.
    if (draft.pictures().isEmpty() && draft.text().trimmed().isEmpty()) {
        ZQHUD::alertWithMessage("请输入贴子内容~", view());
        contentTextView->becomeFirstResponder();
        return;
    }
    if (!isSignedInOrLogIn()) return;
    view()->endEditing();
    // The composer takes the bar as a task; here the id is already known, so the task is finished
    // from the start.
    composer->publish(AsyncTask<QString>::withValue(barID), objectID, int(starRatingView->value()))
        .then(this, [this](const Ref<BarPublishPostModel>&) {
            // Must precede the pop, which may destroy the page, and the destructor cancels this
            // task.
            published.complete();
            // The user may have left or opened another page during the sending, and then nothing
            // is popped.
            if (navigationController() && navigationController()->topViewController() == this)
                ZQRoute::route().popView(this);
        });
}

#include "moc_PublishPostController.cpp"
