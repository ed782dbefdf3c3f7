#include "app/Reader/Comment/ZQReaderCommentViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Posting/Composing.h"
#include "app/Services/Posting/PostDraft.h"
#include "app/Shared/Posts/PubishPostImageCell.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"

REGISTER_CLASS(ZQReaderCommentViewController)

namespace {
constexpr int mostCommentPictures = 10;
constexpr int longestComment = 5000;
}

void ZQReaderCommentViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    detailView->setDelegate(this);
    setWayOut(*view(), this, [this] { close(); });
    collectionView->registerNib(PubishPostImageCell::identifier, PubishPostImageCell::identifier);
    collectionView->setDataSource(this);
    connect(publishBusiness.get(), &BarPubishPostBusiness::publishPostModelChanged, this,
            &ZQReaderCommentViewController::markForbiddenWords);

    NotificationCenter::shared().addObserver(
        this, UIKeyboardWillChangeFrameNotification,
        [this](const Notification& change) { followKeyboard(change.userInfo); });
    TextDraft::whenTextMayBeLost(*this, [this] { saveDraft(); });
}

// It may have been published in a bar, or written on there, since the panel was last open.
void ZQReaderCommentViewController::loadDraft() {
    const PostDraft draft = PostDraft::load();
    draftTitle = draft.title;
    detailView->setText(draft.content);
    if (const int stars = draft.starsFor(objectID)) ratingBar->displayRating(stars);
    const bool ratesAnotherBook = draft.stars > 0 && draft.ratedBook != objectID;
    unchosenStars = ratesAnotherBook ? ratingBar->rating() : 0;
    store = {};
    store.adopt(draft.pictures);
    showPictures();
}

void ZQReaderCommentViewController::showInView(UIView* page) {
    if (!view()->superview()) loadDraft();
    view()->setFrame(page->bounds());
    view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    page->addSubview(view());
    detailView->becomeFirstResponder();
    barLookup = detailInfoBusiness->loadDataWithBarId({}, objectID);
}

void ZQReaderCommentViewController::viewWillDisappear(bool animated) {
    UIViewController::viewWillDisappear(animated);
    saveDraft();
}

void ZQReaderCommentViewController::saveDraft() {
    const int rating = ratingBar->rating(), stars = rating == unchosenStars ? 0 : rating;
    PostDraft{draftTitle, detailView->text(), store.pictures(), objectID, stars}.save();
}

void ZQReaderCommentViewController::close() {
    detailView->resignFirstResponder();
    setSwallowsTouches(*view(), true);
    UIView::animate(
        0.8, [this] { view()->setAlpha(0); },
        [sheet = Ref<UIView>(view())](bool) {
            sheet->removeFromSuperview();
            sheet->setAlpha(1);
            setSwallowsTouches(*sheet, false);
        });
}

void ZQReaderCommentViewController::followKeyboard(const QVariantMap& change) {
    const double top = change[UIKeyboardFrameEndUserInfoKey].toRectF().top();
    view()->layoutIfNeeded();
    panelBottom->setConstant(std::min(0.0, top - view()->height()));
    UIView::animate(change[UIKeyboardAnimationDurationUserInfoKey].toDouble(),
                    [this] { view()->layoutIfNeeded(); });
}

void ZQReaderCommentViewController::textViewDidChange(UITextView*) {
    cutToLimit(*detailView, longestComment);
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
    addImages({image});
}

void ZQReaderCommentViewController::pickPhotos() {
    presentViewController(
        make<MultiplePhotoPicker>(mostCommentPictures, this,
                                  [this](const QList<UIImage>& images) { addImages(images); }),
        true);
}

void ZQReaderCommentViewController::addImages(const QList<UIImage>& images) {
    const QList<UIImage> fitting = images.mid(0, mostCommentPictures - store.pictures().size());
    const auto added =
        std::ranges::count_if(fitting, [this](const UIImage& image) { return store.add(image); });
    if (images.isEmpty() || added < fitting.size())
        ZQHUD::alertWithMessage("选择图片失败~~~");
    else if (fitting.size() < images.size())
        ZQHUD::alertWithMessage("最多只能10张图片哦~~~");
    showPictures();
    saveDraft();
    if (added == 0) return;
    view()->layoutIfNeeded();
    collectionView->scrollToItem({0, int(store.pictures().size()) - 1}, UICollectionView::ScrollStart, false);
}

void ZQReaderCommentViewController::showPictures() {
    setCollapsed(collectionView.get(), store.pictures().isEmpty());
    collectionView->reloadData();
}

Ref<UICollectionViewCell> ZQReaderCommentViewController::cellForItem(UICollectionView*,
                                                                     const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell =
        collectionView->dequeueReusableCell(PubishPostImageCell::identifier);
    auto& picture = static_cast<PubishPostImageCell&>(*cell);
    picture.setModel(store.pictures()[path.item()]);
    picture.deleteCellBlock = [this](PubishPostImageCell* tapped) {
        store.remove(int(store.pictures().indexOf(tapped->model())));
        showPictures();
    };
    return cell;
}

void ZQReaderCommentViewController::publish() {
    if (!UserInfo::isUserLogin())
        return presentViewController(make<ZQ50NavigationController>(loginPage()), false);
    if (detailView->text().isEmpty()) {
        ZQHUD::alertWithMessage("请输入评论内容~");
        return;
    }
    saveDraft();
    if (barLookup.isCancelled())
        barLookup = detailInfoBusiness->loadDataWithBarId({}, objectID); // by a login
    const AsyncTask<> publishing =
        barLookup.continueWith(this, [this](const auto& lookup) { return publishInBar(lookup); });
    keepWhile(this, showLoadingWhile(this, publishing));
}

AsyncTask<> ZQReaderCommentViewController::publishInBar(const AsyncTask<Bar>& lookup) {
    const QString barID = lookup.result() ? lookup.result()->barId : "";
    if (barID.isEmpty()) {
        ZQHUD::alertWithMessage(lookup.error() ? lookup.error().message : "书吧不存在");
        close();
        return AsyncTask<>::cancelled();
    }
    const auto rating = publishBusiness->addStarCommentWithMediaId(objectID, ratingBar->rating());
    return uploadImageBusiness->addressesOf(store.files())
        .then(this,
              [this, barID, text = detailView->text()](const QStringList& addresses) {
                  return publishBusiness->publishPostwithBarId(barID, "", text, addresses);
              })
        .then(this, [=, this](const Ref<BarPublishPostModel>& post) {
            didPublish(barID, *post);
            tellFailedRating(rating);
        });
}

void ZQReaderCommentViewController::markForbiddenWords() {
    const NSAttributedString plain(detailView->text(),
                                   {{NSFontAttributeName, QVariant::fromValue(detailView->font())},
                                    {NSForegroundColorAttributeName, detailView->textColor()}});
    detailView->setAttributedText(
        sensitiveWarningAttributeString(plain, publishBusiness->publishPostModel()->isIllegalWords));
}

void ZQReaderCommentViewController::didPublish(const QString& barID, const BarPublishPostModel& post) {
    announcePublishedPost(PublishPostSuccessNotification, barID, post.mediaDigestId, objectID);

    draftTitle.clear();
    detailView->setText("");
    store.removeAll();
    showPictures();
    saveDraft();
    close();
    tellSoon(QString("经验+%1   积分+%2").arg(post.experience, post.integral));
}

#include "moc_ZQReaderCommentViewController.cpp"
