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

    // What is half-written when the page is left, or the application ends, stands in the bar again: a comment
    // on each page with this key, its pictures and a reply on this page alone.
    void takeUpDraft(const QString& key);

    virtual CommentTarget commentTarget() const = 0;

    void viewWillDisappear(bool animated) override;

protected:
    virtual Ref<Deeds> deeds() const = 0; // null until the thing has come
    virtual QString replyPlaceholder(const QString& name, bool answersReply) const;
    virtual void replySucess() {} // after every comment and reply that was sent
    virtual void reportTaken() {} // a page may thank for it

    virtual void handleTableCellEvent(const CellEvent& event); // ignores all but the comment cells
    virtual void insertCommentCell(const Ref<ZQ50TableViewCellViewModel>& row); // below the pinned ones

private:
    void showPage(const CellViewModels& rows, int number);
    void showRows(const CellViewModels& rows);
    void updateFooter();

    void sendComment();
    void beginReply(const CommentRow& row, const Ref<CommentListItemModel>& answered);
    void writeReply(const NewComment& reply, const QString& answeredName);
    void sendReply();
    AsyncTask<> send(const AsyncTask<Ref<AddCommentRequest>>& sending,
                     const std::function<void(const QString& commentId)>& show);
    void goOnWriting();
    void deleteReply(const CommentRow& row, const Ref<CommentListItemModel>& reply);
    void keepDraft();
    void keepPictures(const AsyncTask<>& sending);
    QString draftKeyHere(const QString& kind) const;
    bool isListed(const QString& commentId) const; // also what is sent again because its answer was lost
    void countComments(int difference);
    void praise();

    void keyboardWillShow(const Notification& notification);
    void keyboardWillHide(const Notification& notification);
    void lift(double height, const Notification& keyboard);

    NewComment reply; // that is being written, still without its text
    QString answeredName;
    // Of the latest comment or reply. It succeeds when the server has taken it, also when the page has gone.
    AsyncTask<> lastSending = AsyncTask<>::cancelled();
    QString draftKey;              // null on a page that keeps none
    bool holdsCommentDraft = true; // else a reply was taken up in its place

    qsizetype leadingRowCount = 0;
    int nextPage = 0; // 0 until the first has come
    bool mayHaveMore = false;
};
