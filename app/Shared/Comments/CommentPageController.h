#pragma once

#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Services/Posting/ReportBusiness.h"
#include "app/Shared/Comments/CommentRow.h"
#include "app/Shared/Comments/ZQInputBarView.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"

struct Notification;

// What a page's comments are about, and what the user is to it.
struct CommentTarget {
    QString id;
    TargetSource::Kind source = TargetSource::Post;
    bool isCreator = false;
    bool isManager = false;
};

// A table that ends with the comments on something, above the input bar. It pages, writes, answers, deletes
// and reports them, and counts them and the praise in the thing's Deeds; a subclass shows the thing itself,
// and calls loadComments from its loadData. Its layout file has the outlets tableView and inputView.
class CommentPageController : public ZQTableContentViewController {
    Q_OBJECT
    FIELD(Ref<ZQInputBarView>, inputView)
    FIELD(Ref<ZQ50TableViewProxy>, proxy)
    FIELD(QString, lastCommentId) // where the next page begins
    FIELD(QString, footerText)    // of a list without comments, in place of the usual one

public:
    bool sendsPageNumbers = true; // else each page is asked for as number 0, by its cursor alone

    const Ref<CommentBusiness> commentBusiness = make<CommentBusiness>();
    const Ref<ReportBusiness> reportBusiness = make<ReportBusiness>();
    const Ref<BarUpLoadImageBusiness> uploadBusiness = make<BarUpLoadImageBusiness>();

    void buildData() override;
    void buildUI() override;
    void viewDidAppear(bool animated) override;

    // The page at the cursor that loadData got; the first one replaces all comments. It shows that it loads
    // and tells a failure; the page that failed is the next to be asked for.
    AsyncTask<> loadComments(const QVariant& cursor, TargetSource::Kind targetSource = TargetSource::Post);
    AsyncTask<> fetchComments(const QVariant& cursor,
                              TargetSource::Kind targetSource); // the same, in silence
    // The page's own rows, which stand before the comments, in place of those before.
    void setLeadingRows(const CellViewModels& rows);
    void showLoading(const AsyncTask<>& task); // above the list; meanwhile a comment can be begun
    // Sizes the view by its constraints, and makes it the table's header.
    void calculateHeaderViewHeight(UIView* header);

    // Offers the reasons, and reports.
    void report(const QString& targetType, const QString& targetId, const QString& targetContent);

    // Has the bar write on, once it is known what the comments are about. See CommentDraft for the keys.
    void takeUpDraft(const QString& key, const QString& nextKey = {});

    virtual CommentTarget commentTarget() const = 0;

protected:
    virtual Ref<Deeds> deeds() const = 0; // null until the thing has come
    virtual void renewDeeds() = 0;        // in silence, by any answer that tells of them
    virtual QString replyPlaceholder(const QString& name, bool answersReply) const;
    virtual void replySucess() {} // after every comment and reply that was sent
    virtual void reportTaken();   // says so

    virtual void handleTableCellEvent(const CellEvent& event); // ignores all but the comment cells
    virtual void insertCommentCell(const Ref<ZQ50TableViewCellViewModel>& row); // below the pinned ones

private:
    void showPage(const CellViewModels& rows, int number);
    void showRows(const CellViewModels& rows);

    // What others have written meanwhile, in silence: whoever reads or writes goes on where he was.
    void askForNews();
    void askForNewsSoon();
    bool isAtRest() const; // nothing loads, no finger is down, and no comment is being changed
    AsyncTask<> withAllReplies(const CellViewModels& newest); // also new ones, where they are unfolded
    void noteArrivals(const CellViewModels& rows);            // of comments whose answer was lost
    void takeNews(const CellViewModels& newest);
    NSIndexPath readComment(); // the uppermost in sight; none while the post is
    // What holds still when these rows come: the first in sight, from the read one on, that stays. Pinned
    // ones do so only when they fill the upper half, for others are pinned, and new ones arrive, right below
    // them.
    NSIndexPath stillComment(const NSIndexPath& read, const CellViewModels& rows);
    void updateFooter();

    void beginReply(const CommentRow& row, const Ref<CommentListItemModel>& answered);
    void send();
    void takeAnswer(const Ref<AddCommentRequest>& answer, const NewComment& sent, const QString& answeredName,
                    qint64 countBefore);
    void showComment(const NewComment& sent, const QString& commentId);
    void showReply(const NewComment& sent, const QString& commentId, const QString& answeredName);
    void goOnWriting();
    void deleteReply(const CommentRow& row, const Ref<CommentListItemModel>& reply);
    Ref<CommentListItemModel> listed(const QString& commentId) const; // null for one that isn't
    void countComments(int difference);
    void praise();

    void keyboardWillShow(const Notification& notification);
    void keyboardWillHide(const Notification& notification);
    void lift(double height, const Notification& keyboard);

    Ref<CommentDraft> draft;
    QList<std::function<bool()>> sentSinceAsked; // show what the list that is on its way may lack

    qsizetype leadingRowCount = 0;
    AsyncTask<> firstPage = AsyncTask<>::cancelled();
    AsyncTask<> load = AsyncTask<>::cancelled(); // the last one that was shown
    int nextPage = 0;                            // 0 until the first has come
    bool mayHaveMore = false;
    bool willAskForNews = false;
    bool newsWait = false; // until somebody has read on
};
