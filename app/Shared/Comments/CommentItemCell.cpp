/*
 * Shows one comment with its pictures and replies in a table row, and acts on what is tapped
 * there. setModel() takes the group, fills the row from its first record and lets addComment()
 * stack the others as lines below. Pinning, marking, deleting and unfolding wait for the server's
 * answer and then change the row through a CommentRow that was taken at the tap, since the cell
 * may show another comment by then. Answering or deleting a reply and reporting are only passed on
 * with notifyEvent().
 */
#include "app/Shared/Comments/CommentItemCell.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Links/PersonTaps.h"
#include "app/Links/UserPages.h"
#include "app/Shared/Comments/CommentReplyLine.h"
#include "app/Shared/Comments/CommentRow.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/input/ByHand.h"

REGISTER_CLASS(CommentItemCell)

namespace {
// The comment itself is counted, so a folded row shows the replies 1 to 8.
constexpr int foldedTo = 9; // records

UIImage commentPicturePlaceholder() { return UIImage::imageNamed("logo-pic-244*244"); }

// Gives back a task in both cases, so that callers can go on from it even when the page has gone
// before the cover could be shown.
template <typename T>
AsyncTask<T> coverPageWhile(const QPointer<UIViewController>& page, const AsyncTask<T>& task) {
    return page ? coverScreenWhile(page.data(), task) : task;
}
}

void CommentItemCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    setSep_visible(true);
    setSep_color({210, 210, 210});
    setSep_insets("20,20");
    // The order of the subviews is the order of the pictures: a view's index here is also its
    // index in imageURLStrs. The loop ends at the first index without an image view.
    for (int index = 0; pictureView(index); index++)
        tapGestureSignal(pictureView(index)).subscribe(this, [=, this](auto*) {
            imageClickWithIndex(index);
        });
}

void CommentItemCell::prepareForReuse() {
    ZQ50TableViewCell::prepareForReuse();
    // The lines are made for one group and hold its records, so they must not stay for the next
    // one.
    removeLines();
}

void CommentItemCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // An empty group is passed over, so that group.first(), which the taps rely on, has a record
    // once a model has been taken.
    if (model.value<CommentGroup>().isEmpty()) return;
    group = model.value<CommentGroup>();

    const CommentListItemModel& record = *group.first();
    topWonderfulDeleteButtonStatusWithModel(record);
    showWriter(record);
    comment->setText(record.content);
    // The date comes in milliseconds: 1500000001500 becomes 1500000001 seconds.
    const qint64 seconds = qint64(record.createDate.toDouble() / 1000);
    time->setText(ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(seconds)));
    showPictures(record);
    addComment(group);
}

void CommentItemCell::showWriter(const CommentListItemModel& record) {
    nickName->setText(shownName(record.nickName1));
    setLeadsToPerson(*nickName, record.userId);
    setLeadsToPerson(*headerView, record.userId);
    // Kept for badgeTapped(), which needs the level again; a record without userBaseInfo counts as
    // level 0.
    barOwnerLevel = record.userBaseInfo ? record.userBaseInfo->barOwnerLevel : 0;
    titleImageView->setImage(barManagerBadge(barOwnerLevel));
    vImage->setHidden(!record.userBaseInfo || !isChannelOwner(record.userBaseInfo->channelOwner));
    if (!isTemplateLayoutCell)
        headerView->setImageWithURL(record.commentImg, UIImage::imageNamed("avatar_70x70"));
}

// Null also when the row has no imageSuperView at all, which ends the loops over the pictures at
// once.
UIImageView* CommentItemCell::pictureView(int index) const {
    return imageSuperView ? qobject_cast<UIImageView*>(imageSuperView->subviews().value(index).get())
                          : nullptr;
}

void CommentItemCell::showPictures(const CommentListItemModel& record) {
    imageURLStrs = CommentBusiness::stringTransformToArray(record.imagesUrls);
    // Goes through the views, not the addresses: with two addresses and three views the third is
    // hidden, and an address beyond the last view is left to the photo browser.
    for (int index = 0; pictureView(index) && !isTemplateLayoutCell; index++) {
        const bool isUsed = index < imageURLStrs.size();
        pictureView(index)->setHidden(!isUsed);
        if (isUsed) pictureView(index)->setImageWithURL(imageURLStrs[index], commentPicturePlaceholder());
    }
}

void CommentItemCell::topWonderfulDeleteButtonStatusWithModel(const CommentListItemModel& record) {
    const bool isReadOnly = record.isHaveNoPermission;
    // For one's own comment below somebody else's post this shows the delete button, but neither
    // pinning nor marking, and no report. A post's creator gets all three buttons, unless
    // isHaveNoPermission is set, which hides them and shows the marks instead.
    const bool mayDelete = UserInfo::isMe(record.userId) || record.isHaveAllPermission;
    const bool hasButtons = !isReadOnly && (mayDelete || record.isPostCreator);

    const UIImage top = record.isTop == 1 ? UIImage::imageNamed("ding") : UIImage();
    topWonderfulSuperView->setHidden(!isReadOnly);
    // The right place is filled first: a comment that is only pinned has "ding" there, while one
    // that is also wonderful has "jing" there and "ding" on the left.
    rightImageView->setImage(record.isWonderful == 1 ? UIImage::imageNamed("jing") : top);
    leftImageView->setImage(record.isWonderful == 1 ? top : UIImage());

    jubaoClickView->setHidden(isReadOnly || mayDelete);
    // Hiding alone would leave its room in the layout empty.
    setCollapsed(jubaoClickView.get(), jubaoClickView->isHidden());
    statusButtonSuperView->setHidden(!hasButtons);
    topButton->setHidden(!record.isPostCreator);
    wonderfulButton->setHidden(!record.isPostCreator);
    topButton->setTitle(record.isTop == 1 ? "取消置顶" : "置顶");
    wonderfulButton->setTitle(record.isWonderful == 1 ? "取消加精" : "加精");
}

// Replies

void CommentItemCell::removeLines() {
    for (const Ref<UIView>& line : std::exchange(lines, {}))
        line->removeFromSuperview();
}

void CommentItemCell::addComment(const CommentGroup& records) {
    // setModel() can come again without prepareForReuse(), and the earlier lines would then stay
    // below the new ones.
    removeLines();
    bgImage->setHidden(records.size() == 1);
    if (records.size() == 1) return;

    // Also noted in the record itself. As a single record has returned above, at least one line
    // follows, which the last constraint needs.
    const bool isFolded = records.first()->bShowMore = CommentRow::isFolded(records);
    for (int index = 1; index < (isFolded ? foldedTo : records.size()); index++)
        lines << lineForReply(index);
    if (isFolded) {
        const auto more = CommentReplyLine::showingMore();
        connect(more.get(), &UILabel::linkTapped, this, &CommentItemCell::showAllReplies);
        lines << more;
    }

    UIView* box = replyForCommentBgView.get();
    UIView* above = nullptr;
    for (const Ref<UIView>& line : lines) {
        box->addSubview(line);
        // The first line hangs 16 below the top of the box and each further one 10 below the line
        // before it.
        NSLayoutConstraint::activate({line->rightAnchor() == box->rightAnchor() - 10,
                                      above ? line->topAnchor() == above->bottomAnchor() + 10
                                            : line->topAnchor() == box->topAnchor() + 16});
        // The line that shows more is held at the right only, so it keeps its own width there.
        if (!isFolded || line != lines.last())
            NSLayoutConstraint::activate({line->leftAnchor() == box->leftAnchor() + 10});
        above = line.get();
    }
    // Ties the box to the last line, so that the lines give the box its height.
    NSLayoutConstraint::activate({above->bottomAnchor() == box->bottomAnchor() - 25});
}

Ref<CommentReplyLine> CommentItemCell::lineForReply(int index) {
    // The handlers hold this record, so a tap means the reply that the line was made for, whatever
    // group says later.
    const Ref<CommentListItemModel> reply = group[index];
    const auto line = CommentReplyLine::forReply(*reply);
    // The link "first" leads to the writer; the other one leads to the person answered, whose user
    // id is in replyId.
    connect(line.get(), &UILabel::linkTapped, this, [reply](const QVariant& link) {
        openPersonalPage(link == "first" ? reply->userId : reply->replyId);
    });
    connect(line.get(), &CommentReplyLine::tapped, this, [=, this] { notifyEvent(AnswerReply, reply); });
    // Where the reply may not be deleted, a long press answers it as a tap does. Deletion passes
    // the index, an answer passes the record.
    connect(line.get(), &CommentReplyLine::longPressed, this, [=, this] {
        if (UserInfo::isMe(reply->userId) || reply->isHaveAllPermission)
            notifyEvent(DeleteReply, index);
        else
            notifyEvent(AnswerReply, reply);
    });
    return line;
}

void CommentItemCell::showAllReplies() {
    const Ref<CommentListItemModel> record = group.first();
    commentBusiness->repliesTo(*record).then(
        this, [this, record, row = CommentRow::of(*viewModel)](const CommentGroup& replies) {
            row.unfold(replies);
            // The row is unfolded in any case, but the event is only for the comment that this
            // cell still shows.
            if (group.first() == record) notifyEvent(Unfolded, row.group());
        });
}

// Taps

void CommentItemCell::writerTapped() { openPersonalPage(group.first()->userId); }

void CommentItemCell::badgeTapped() { showPopTipWithLevel(titleImageView.get(), barOwnerLevel); }

void CommentItemCell::toggleTop() {
    const Ref<CommentListItemModel> record = group.first();
    const QPointer page(viewController(this));
    // Remembered before asking, as the record changes only when the server has agreed; after a
    // failure the button still tells the truth.
    const bool wasTop = record->isTop;
    const auto marking = commentBusiness->makeTopOrWonderfulWithCommentId(
        record->commentId, wasTop ? CommentBusiness::CancelTop : CommentBusiness::Top);
    coverPageWhile(page, marking).then(this, [=, this, row = CommentRow::of(*viewModel)](const auto&) {
        record->isTop = !wasTop;
        // Putting the same group back makes the row take up the changed record.
        row.setGroup(row.group());
        wasTop ? notifyEvent(Unpinned) : row.moveToTop();
    });
}

void CommentItemCell::toggleWonderful() {
    const Ref<CommentListItemModel> record = group.first();
    const bool wasWonderful = record->isWonderful;
    const auto marking = commentBusiness->makeTopOrWonderfulWithCommentId(
        record->commentId, wasWonderful ? CommentBusiness::CancelWonderful : CommentBusiness::Wonderful);
    coverPageWhile(viewController(this), marking)
        .then(this, [=, row = CommentRow::of(*viewModel)](const auto&) {
            record->isWonderful = !wasWonderful;
            row.setGroup(row.group());
        });
}

void CommentItemCell::askBeforeDeleting(const Context& owner, const Block& remove) {
    askOnSheet(owner, "确定要删除该条评论么？", {{"确定", remove}, {"取消"}});
}

void CommentItemCell::deleteTapped() {
    if (window()) window()->endEditing();
    if (!isSignedInOrLogIn()) return;

    // All of this is taken when the button is tapped: while the sheet is open, the cell may be
    // given another comment.
    const auto remove = [this, row = CommentRow::of(*viewModel), page = QPointer(viewController(this)),
                         record = group.first(), business = commentBusiness] {
        const ByHand aside(false); // this tells of a failure itself
        // All replies go with the comment, also those that the row doesn't have.
        const auto replies = CommentRow::isFolded(row.group()) ? business->repliesTo(*record)
                                                               : AsyncTask<CommentGroup>::withValue({});
        // Goes on also when the replies could not be fetched, so that this doesn't keep the
        // comment from being deleted.
        const auto deletion =
            replies.continueWith(nullptr, [=](const auto&) { return business->delComment(*record); });
        coverPageWhile(page, deletion).continueWith(this, [=, this](const AsyncTask<>& ended) {
            // The group is empty when the row has left the list meanwhile; then there is nothing
            // to remove or to count.
            if (ended.succeeded() && !row.group().isEmpty()) {
                // Unfolded before it goes, so that the group passed on has all replies: a comment
                // with 12 of them takes 13 off the page's count.
                row.unfold(replies.result());
                const CommentGroup gone = row.group();
                row.remove();
                notifyEvent(Deleted, deleteButton, gone);
            }
            ZQHUD::alertWithMessage(ended.error() ? ended.takeError().message : "删除评论成功");
        });
    };
    askBeforeDeleting(this, remove);
}

// Pictures

void CommentItemCell::imageClickWithIndex(int index) {
    // The browser asks this cell for each picture by its index. The count is that of the
    // addresses, which may be more than the views.
    const auto browser = make<PhotoBrowser>();
    browser->delegate = this;
    browser->sourceImagesContainerView = imageSuperView.get();
    browser->imageCount = imageURLStrs.size();
    browser->currentImageIndex = index;
    browser->show();
}

UIImage CommentItemCell::photoBrowserPlaceholderImage(PhotoBrowser*, int index) {
    // A picture without a view of its own begins with the general placeholder.
    return pictureView(index) ? pictureView(index)->image() : commentPicturePlaceholder();
}

QString CommentItemCell::photoBrowserHighQualityImageURL(PhotoBrowser*, int index) {
    return imageURLStrs.value(index);
}

#include "moc_CommentItemCell.cpp"
