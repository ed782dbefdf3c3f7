#include "app/BookBar/Publish/PublishPostController.h"

#include "app/Services/Posting/Composing.h"
#include "app/Services/Posting/PostDraft.h"
#include "app/Shared/Posts/PubishPostImageCell.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/components/KeyboardManager.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"

REGISTER_CLASS(PublishPostController)

namespace {
constexpr int mostPostPictures = 10;
constexpr int longestPostTitle = 20;
constexpr int longestPostContent = 5000;
constexpr double roomForPictures = 185;

QString rewardOfPost(const BarPublishPostModel& post) {
    QStringList parts;
    if (post.experience.toLongLong() != 0) parts << "经验+" + post.experience;
    if (post.integral.toLongLong() != 0) parts << "积分+" + post.integral;
    return parts.join("   ");
}
}

Schemes PublishPostController::schemes() const {
    return {{"barID", {Scheme::Required, "NSString"}},
            {"objectID", {Scheme::Optional, "NSString"}},
            {"published", {Scheme::Optional, "id"}}};
}

void PublishPostController::buildData() {
    ZQViewController::buildData();
    KeyboardManager::shared().disableInViewControllerClass(staticMetaObject);
    connect(publishBusiness.get(), &BarPubishPostBusiness::publishPostModelChanged, this,
            &PublishPostController::markForbiddenWords);
    connect(publishBusiness.get(), &BarPubishPostBusiness::ratingSuccessChanged, this, [this] {
        if (publishBusiness->ratingSuccess()) ZQHUD::alertWithMessage("评分成功", view());
    });
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const Notification& change) {
        followKeyboard(change.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height(), change.userInfo);
    });
    center.addObserver(this, UIKeyboardWillHideNotification,
                       [this](const Notification& change) { followKeyboard(0, change.userInfo); });
}

void PublishPostController::buildUI() {
    ZQViewController::buildUI();
    setCollapsed(starSuperView.get(), objectID.isEmpty());
    titleTextView->setDelegate(this);
    contentTextView->setDelegate(this);
    TextDraft::whenTextMayBeLost(*this, [this] {
        if (!isPublished) saveDraft();
    });
    myCollectionView->registerNib(PubishPostImageCell::identifier, PubishPostImageCell::identifier);
    myCollectionView->setDataSource(this);
    myCollectionView->setDelegate(this);
    loadDraft();
}

void PublishPostController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    if (std::exchange(hasAppeared, true)) return;
    scrollToLastPicture(false);
    titleTextView->becomeFirstResponder();
}

void PublishPostController::viewDidDisappear(bool animated) {
    ZQViewController::viewDidDisappear(animated);
    const bool isStacked = navigationController() && navigationController()->viewControllers().contains(this);
    if (isStacked || isPublished) return;
    const bool isSaved = saveDraft();
    if (hasContent()) ZQHUD::alertWithMessage(isSaved ? "您的内容保存成功" : "您的内容保存失败");
}

void PublishPostController::followKeyboard(double height, const QVariantMap& change) {
    heightContraint->setConstant(std::max(height, roomForPictures));
    UIView::animate(change[UIKeyboardAnimationDurationUserInfoKey].toDouble(),
                    [this] { view()->layoutIfNeeded(); });
}

bool PublishPostController::hasContent() const {
    return pictureCount() > 0 || !titleTextView->text().isEmpty() || !contentTextView->text().isEmpty();
}

void PublishPostController::goBack() { leaveComposingPage(*this, hasContent()); }

void PublishPostController::loadDraft() {
    const PostDraft draft = PostDraft::load();
    titleTextView->setText(draft.title);
    contentTextView->setText(draft.content);
    starRatingView->setValue(draft.starsFor(objectID));
    store.adopt(draft.pictures);
    showPictures();
}

bool PublishPostController::saveDraft() const {
    return PostDraft{titleTextView->text(), contentTextView->text(), store.pictures(), objectID,
                     int(starRatingView->value())}
        .save();
}

// --- texts

bool PublishPostController::textViewShouldChangeText(UITextView* input, NSRange, const QString& replacement) {
    if (replacement != "\n") return true;
    const bool leadsOn = input == titleTextView.get() && contentTextView->text().trimmed().isEmpty();
    leadsOn ? void(contentTextView->becomeFirstResponder()) : publish();
    return false;
}

void PublishPostController::textViewDidChange(UITextView* input) {
    // A title has one line, also when it is pasted.
    if (const QString text = input->text(); input == titleTextView.get() && text.contains('\n'))
        input->setText(QString(text).replace('\n', ' '));
    cutToLimit(*input, input == titleTextView.get() ? longestPostTitle : longestPostContent, view());
    input->setTextColor(input->textColor()); // takes the marks of forbidden words away
}

void PublishPostController::markForbiddenWords() {
    for (const auto& input : {titleTextView, contentTextView})
        input->setAttributedText(sensitiveWarningAttributeString(
            NSAttributedString(input->text()), publishBusiness->publishPostModel()->isIllegalWords));
}

// --- pictures

void PublishPostController::smallAddImageAction() {
    view()->endEditing();
    presentViewController(
        make<MultiplePhotoPicker>(mostPostPictures - pictureCount(), this,
                                  [this](const QList<UIImage>& images) { addImages(images); }),
        true);
}

void PublishPostController::addImages(const QList<UIImage>& images) {
    bool hasFailed = images.isEmpty();
    for (const UIImage& image : images.mid(0, mostPostPictures - pictureCount()))
        hasFailed |= !store.add(fixOrientation(image));
    if (hasFailed) ZQHUD::alertWithMessage("选择图片失败~~~", view());
    showPictures();
    saveDraft();
    scrollToLastPicture(true);
}

void PublishPostController::showPictures() {
    imageNumberLabel->setText(QString("%1/%2").arg(pictureCount()).arg(mostPostPictures));
    myCollectionView->reloadData();
}

void PublishPostController::scrollToLastPicture(bool animated) {
    if (pictureCount() == 0) return;
    view()->layoutIfNeeded();
    myCollectionView->scrollToItem({0, pictureCount() - 1}, UICollectionView::ScrollStart, animated);
}

Ref<UICollectionViewCell> PublishPostController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell =
        myCollectionView->dequeueReusableCell(PubishPostImageCell::identifier);
    auto& picture = static_cast<PubishPostImageCell&>(*cell);
    if (path.item() == pictureCount()) {
        picture.showAdding();
        return cell;
    }
    picture.setModel(store.pictures()[path.item()]);
    picture.deleteCellBlock = [this](PubishPostImageCell* tapped) {
        store.remove(int(store.pictures().indexOf(tapped->model())));
        showPictures();
    };
    return cell;
}

void PublishPostController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    if (path.item() < pictureCount()) return;
    if (pictureCount() < mostPostPictures) return smallAddImageAction();
    ZQHUD::alertWithMessage("最多只能10张图片哦~~~", view());
}

// --- publishing

void PublishPostController::publish() {
    if (isPublished) return;
    if (pictureCount() == 0 && contentTextView->text().trimmed().isEmpty()) {
        ZQHUD::alertWithMessage("请输入贴子内容~", view());
        contentTextView->becomeFirstResponder();
        return;
    }
    view()->endEditing();
    sendOnce(*this, "publish", [this] { return keepWhile(this, showLoadingWhile(this, send())); });
}

AsyncTask<> PublishPostController::send() {
    const auto rating =
        objectID.isEmpty()
            ? AsyncTask<>::cancelled()
            : publishBusiness->addStarCommentWithMediaId(objectID, int(starRatingView->value()));
    return uploadImageBusiness->addressesOf(store.files())
        .then(this,
              [this, title = titleTextView->text().trimmed(),
               content = contentTextView->text()](const QStringList& urls) {
                  return publishBusiness->publishPostwithBarId(barID, title, content, urls);
              })
        .then(this, [=, this](const Ref<BarPublishPostModel>& post) {
            didPublish(*post);
            tellFailedRating(rating);
        });
}

void PublishPostController::didPublish(const BarPublishPostModel& post) {
    isPublished = true;
    announcePublishedPost(PublishPostSuccessNotification, barID, post.mediaDigestId, objectID);
    store.removeAll();
    showPictures();
    PostDraft().save();
    published.complete();
    tellSoon(rewardOfPost(post));
    if (navigationController() && navigationController()->topViewController() == this)
        ZQRoute::route().popView(this);
}

#include "moc_PublishPostController.cpp"
