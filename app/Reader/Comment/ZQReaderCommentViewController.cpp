/*
 * Runs the comment panel from opening to posting. viewDidLoad ties the text, stars and pictures to
 * a PostComposer and its draft, and showInView lays the panel over a page and starts looking up
 * the book's bar. publish waits for that lookup, posts, and closes the panel once the post has
 * succeeded. objectID must be set before showInView, which already needs it for the lookup.
 */
#include "app/Reader/Comment/ZQReaderCommentViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Posting/Composing.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

REGISTER_CLASS(ZQReaderCommentViewController)

void ZQReaderCommentViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    detailView->setDelegate(this);
    setWayOut(*view(), this, [this] { close(); });
    composer = make<PostComposer>(this);
    composer->write(*detailView);
    composer->draft->follow(this, [this] { showDraft(); });
    pictures = make<PictureStrip>(collectionView, composer->draft, PostComposer::mostPictures);
    connect(ratingBar.get(), &ZQRatingBarView::ratingChanged, this,
            [this](int stars) { composer->rate(objectID, stars); });
    NotificationCenter::shared().addObserver(
        this, UIKeyboardWillChangeFrameNotification,
        [this](const Notification& change) { followKeyboard(change.userInfo); });
}

void ZQReaderCommentViewController::showDraft() {
    setCollapsed(collectionView.get(), composer->draft->pictures().isEmpty());
    const int stars = composer->starsFor(objectID);
    // Zero means that no stars are noted for this book. displayRating emits ratingChanged, which
    // writes to the composer again, so the comparison keeps the two from answering each other
    // without end.
    if (stars && stars != ratingBar->rating()) ratingBar->displayRating(stars);
}

void ZQReaderCommentViewController::showInView(UIView* page) {
    // The first use of view() loads it and runs viewDidLoad, which makes the composer needed
    // below.
    view()->setFrame(page->bounds());
    view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    page->addSubview(view());
    composer->draft->takeUpEarlier();
    detailView->becomeFirstResponder();
    // Begun on opening, so the id may be there by the time the reader publishes.
    barLookup = detailInfoBusiness->loadDataWithBarId({}, objectID);
    showLoadingWhile(this, composer->draft->sending()); // it may be on its way from an earlier page
}

void ZQReaderCommentViewController::close() {
    detailView->resignFirstResponder();
    // The panel stays in place while it fades, and a tap in that time must not publish or close
    // again.
    setSwallowsTouches(*view(), true);
    UIView::animate(
        0.8, [this] { view()->setAlpha(0); },
        [sheet = Ref<UIView>(view())](bool) {
            // The captured reference keeps the view alive until the fade is over. Alpha and
            // touches are restored after the removal, so the same panel can be shown again.
            sheet->removeFromSuperview();
            sheet->setAlpha(1);
            setSwallowsTouches(*sheet, false);
        });
}

void ZQReaderCommentViewController::followKeyboard(const QVariantMap& change) {
    const double top = change[UIKeyboardFrameEndUserInfoKey].toRectF().top();
    // Settles pending layout first, so that the animation below moves just the panel.
    view()->layoutIfNeeded();
    // With a view 800 high and a keyboard whose top is at 500, the constant becomes -300. A
    // keyboard at or below the lower edge gives 0.
    panelBottom->setConstant(std::min(0.0, top - view()->height()));
    UIView::animate(change[UIKeyboardAnimationDurationUserInfoKey].toDouble(),
                    [this] { view()->layoutIfNeeded(); });
}

void ZQReaderCommentViewController::textViewDidChange(UITextView*) {
    cutToLimit(*detailView, PostComposer::longestText);
}

void ZQReaderCommentViewController::takePhoto() {
    if (!UIImagePickerController::isSourceTypeAvailable(UIImagePickerController::Camera)) return;
    const auto camera = make<UIImagePickerController>();
    camera->delegate = this;
    presentViewController(camera, true);
}

void ZQReaderCommentViewController::imagePickerControllerDidFinishPicking(UIImagePickerController* camera,
                                                                          const UIImage& image) {
    camera->dismissViewController(true);
    pictures->add({image});
}

void ZQReaderCommentViewController::publish() {
    if (!UserInfo::isUserLogin())
        return presentViewController(make<ZQ50NavigationController>(loginPage()), false);
    // Stars or pictures alone are not enough for a comment.
    if (detailView->text().trimmed().isEmpty()) {
        ZQHUD::alertWithMessage("请输入评论内容~");
        return;
    }
    if (composer->draft->isOnItsWay()) return;
    // A failed post doesn't reach the closing step, so the panel stays open.
    composer->publish(findBar(), objectID, ratingBar->rating())
        .then(this, [this](const Ref<BarPublishPostModel>&) { close(); });
}

AsyncTask<QString> ZQReaderCommentViewController::findBar() {
    using BarId = AsyncTask<QString>;
    if (barLookup.isCancelled()) // by a login
        barLookup = detailInfoBusiness->loadDataWithBarId({}, objectID);
    // continueWith also sees a failed lookup. Without an id the reader gets a message, the panel
    // closes, and the cancelled task tells publish that there is no bar to post to.
    return barLookup.continueWith(this, [this](const auto& lookup) {
        const QString id = lookup.result() ? lookup.result()->barId : "";
        if (!id.isEmpty()) return BarId::withValue(id);
        ZQHUD::alertWithMessage(lookup.error() ? lookup.takeError().message : "书吧不存在");
        close();
        return BarId::cancelled();
    });
}

#include "moc_ZQReaderCommentViewController.cpp"
