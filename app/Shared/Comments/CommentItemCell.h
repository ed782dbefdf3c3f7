#pragma once

#include "app/Services/Posting/CommentBusiness.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/photos/PhotoBrowser.h"

class CommentReplyLine;

// A comment with its pictures and replies ("CommentItemCell", "CommentItemCell-Images"); its model is a
// CommentGroup. It marks, deletes and unfolds the comment itself, and changes the row for that.
class CommentItemCell : public ZQ50TableViewCell, public PhotoBrowserDelegate {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headerView)
    FIELD(Ref<UIImageView>, vImage)
    FIELD(Ref<UILabel>, nickName)
    FIELD(Ref<UIImageView>, titleImageView)
    FIELD(Ref<UILabel>, time)
    FIELD(Ref<UILabel>, comment)
    FIELD(Ref<UIView>, imageSuperView) // holds the three picture views
    FIELD(Ref<UIView>, replyForCommentBgView)
    FIELD(Ref<UIImageView>, bgImage)

    FIELD(Ref<UIView>, jubaoClickView)
    FIELD(Ref<UILabel>, jubao)
    FIELD(Ref<UIView>, statusButtonSuperView)
    FIELD(Ref<UIButton>, topButton)
    FIELD(Ref<UIButton>, wonderfulButton)
    FIELD(Ref<UIButton>, deleteButton)
    FIELD(Ref<UIView>, topWonderfulSuperView)
    FIELD(Ref<UIImageView>, leftImageView)
    FIELD(Ref<UIImageView>, rightImageView)

public:
    enum Event {
        Report = 2,
        Deleted = 4,     // the row has gone; the fourth value is the group that it had
        Unpinned = 5,    // its place among the others is the server's to tell
        DeleteReply = 6, // with its index in the group
        AnswerReply = 7, // with its record
        Unfolded = 8,    // with the group, which the row has already
    };

    void setModel(const QVariant& model) override;
    void awakeFromNib() override;
    void prepareForReuse() override;

    static void askBeforeDeleting(const Context& owner, const Block& remove); // a comment or a reply

private:
    void showWriter(const CommentListItemModel& record);
    void showPictures(const CommentListItemModel& record);
    void topWonderfulDeleteButtonStatusWithModel(const CommentListItemModel& record);
    void addComment(const CommentGroup& records);
    Ref<CommentReplyLine> lineForReply(int index);
    void removeLines();

    Q_SLOT void writerTapped();
    Q_SLOT void badgeTapped();
    Q_SLOT void reportTapped() { notifyEvent(Report, jubao); }
    Q_SLOT void toggleTop();
    Q_SLOT void toggleWonderful();
    Q_SLOT void deleteTapped();
    void showAllReplies();
    void imageClickWithIndex(int index);

    UIImage photoBrowserPlaceholderImage(PhotoBrowser*, int index) override;
    QString photoBrowserHighQualityImageURL(PhotoBrowser*, int index) override;
    UIImageView* pictureView(int index) const; // null beyond the last

    const Ref<CommentBusiness> commentBusiness = make<CommentBusiness>();
    CommentGroup group;
    QStringList imageURLStrs;
    qint64 barOwnerLevel = 0;
    QList<Ref<UIView>> lines;
};
