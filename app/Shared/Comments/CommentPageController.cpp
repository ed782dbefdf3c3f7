/*
 * Runs a page that lists comments below some leading rows and has an input bar to write them.
 * fetchComments() loads the list page by page and shows it with showPage(); askForNews() fetches
 * the first page again unasked, and takeNews() merges it without moving what is read. A written
 * text goes from the draft through send() to takeAnswer(), which adds its row at once.
 * leadingRowCount parts the two kinds of rows, and nextPage, lastCommentId and mayHaveMore say
 * where loading goes on. buildData() must come first, as it makes the proxy that all of this works
 * on.
 */
#include "app/Shared/Comments/CommentPageController.h"

#include "app/Services/Messages/Notifications.h"
#include "app/Services/Posting/Praising.h"
#include "app/Shared/Comments/CommentItemCell.h"
#include "app/Shared/Comments/NewComments.h"
#include "app/Shared/Comments/OwnComment.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Table/LikelyHeights.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQ50UI/Widgets/ZQLabel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/KeyWindow.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/components/KeyboardManager.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/input/ByHand.h"

namespace {
void alertFailureOr(const QString& fallback, const Error& error) {
    ZQHUD::alertWithMessage(error.message.isEmpty() ? fallback : error.message);
}

// An answer can arrive well and still turn the text down, by a refusal or by naming illegal words.
bool isTaken(const AddCommentRequest& answer) {
    return !answer.isRefused() && answer.isIllegalWords.isEmpty();
}

Ref<UIView> noCommentFooter(const QString& text, double width) {
    const auto label = make<ZQLabel>(QRectF(0, 0, width, 50));
    label->setFont(UIFont::systemFontOfSize(14));
    label->setTextColor(Look::tertiary());
    label->setTextAlignment(NSTextAlignment::Center);
    // Only a null text gets the usual words; an empty one leaves the label empty.
    label->setText(text.isNull() ? "勇士，快来做第一个回复本贴的人吧！" : text);
    return label;
}
}

void CommentPageController::buildData() {
    // One that is there already is kept.
    if (!business) business = make<ZQBusiness>();
    ZQTableContentViewController::buildData();
    const auto events =
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); });
    proxy = make<ZQ50TableViewProxy>(tableView.get(), Signal<CellViewModels>(), 222, events);

    inputView->sendCommand = Command::withBlock(this, [this](const QVariant&) { send(); });
    inputView->collectCommand = Command::withBlock(this, [this](const QVariant&) { praise(); });

    // This page lifts itself in lift(); with the shared manager at work too, it would be moved
    // twice. metaObject() names the actual class, so this holds for derived pages as well.
    KeyboardManager::shared().disableInViewControllerClass(*metaObject());
    auto& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const auto& n) { keyboardWillShow(n); });
    center.addObserver(this, UIKeyboardWillHideNotification, [this](const auto& n) { keyboardWillHide(n); });
    // After each of these the list may be out of date, so it is asked for at once. Messages can
    // come in numbers and go through askForNewsSoon(), which makes one request of them.
    for (const QString& chance : {UIApplicationDidBecomeActiveNotification, UIWindowDidBecomeKeyNotification,
                                  NetworkDidReturnNotification})
        center.addObserver(this, chance, [this](const Notification&) { askForNews(); });
    center.addObserver(this, HomeReceiveNewMsg, [this](const Notification&) { askForNewsSoon(); });
    // The kind is compared as well as the id, because a post and an article could have the same
    // one.
    center.addObserver(this, DeletionNotification, [this](const Notification& news) {
        const auto* deleted = qobject_cast<Deeds*>(news.object);
        const bool isPost = commentTarget().source == TargetSource::Post;
        if (draft && deleted && deleted->id == commentTarget().id &&
            deleted->type == (isPost ? StoreUpType::post : StoreUpType::article))
            draft->handOn();
    });
}

void CommentPageController::buildUI() {
    ZQTableContentViewController::buildUI();
    tableView->setSeparatorStyle(UITableView::SeparatorNone);
    tableView->keyboardDismissMode = UIScrollView::DismissOnDrag;
    setEnableRefreshAccessory(true);
    // News that takeNews() had to put off is asked for again once the list is scrolled. The flag
    // is taken down first, so that one scroll doesn't ask at every step.
    connect(tableView.get(), &UIScrollView::contentOffsetChanged, this, [this] {
        if (std::exchange(newsWait, false)) askForNewsSoon();
    });
}

void CommentPageController::viewDidAppear(bool animated) {
    ZQTableContentViewController::viewDidAppear(animated);
    askForNews();
}

// The list

AsyncTask<> CommentPageController::loadComments(const QVariant& cursor, TargetSource::Kind targetSource) {
    // The visible way to load, with a loading sign and an alert on failure; fetchComments() by
    // itself does neither.
    const AsyncTask<> task = fetchComments(cursor, targetSource);
    showLoading(task);
    task.continueWithError(nullptr, [](const AsyncTask<>& failed) { tellFailure(failed.takeError()); });
    return task;
}

AsyncTask<> CommentPageController::fetchComments(const QVariant& cursor, TargetSource::Kind targetSource) {
    const int number = cursor.toInt();
    const CommentTarget target = commentTarget();
    // The caller gets the first page's task instead, so it still hears of an end. lastCommentId
    // belongs to the old rows here and would be the wrong place to go on from.
    if (number > 0 && !firstPage.isCompleted()) return firstPage; // those below are on their way out
    // What was sent before this request is left to the server's list; only what is sent from now
    // on may be lacking in it.
    if (number == 0) sentSinceAsked.clear();
    const auto page = commentBusiness->getCommentListWithTargetId(
        target.id, targetSource, number ? lastCommentId : "0", sendsPageNumbers ? number : 0,
        target.isCreator, target.isManager);
    const auto task = page.withoutValue().continueWith(this, [=, this](const AsyncTask<>& ended) {
        if (ended.succeeded()) {
            const auto rows = commentBusiness->model().value<CellViewModels>();
            showPage(rows, number);
            noteArrivals(rows);
        }
        // The new rows have replaced the list, and with it comments that were sent while it
        // loaded. Each of these functions adds its own again, unless the list has it already.
        if (ended.succeeded() && number == 0)
            for (const auto& showAgain : std::as_const(sentSinceAsked))
                showAgain();
        // The load that took this one's place sets the paging and the footer itself.
        if (ended.isCancelled()) return ended;
        setBegin(nextPage);
        setHasMoreData(mayHaveMore || nextPage == 0); // the footer asks again for what has failed
        if (LoadMoreFooter* footer = LoadMoreFooter::of(tableView.get()))
            footer->setFailed(bool(ended.takeError()));
        return ended;
    });
    if (number == 0) firstPage = task;
    return task;
}

void CommentPageController::showLoading(const AsyncTask<>& task) {
    // Remembered for isAtRest(), so that news waits until this load has ended.
    load = task;
    ZQTableContentViewController::showLoading(task);
    if (!error()) view()->bringSubviewToFront(inputView.get()); // else a prompt covers it
}

void CommentPageController::showPage(const CellViewModels& rows, int number) {
    nextPage = number + 1;
    // A page that isn't full is taken for the last. If the last one happens to be full, one more
    // request follows and brings no rows, which ends the loading.
    mayHaveMore = rows.size() >= CommentBusiness::fullPage;
    // The next page is asked for from this comment on, so it has to be that of the last row, not
    // of a reply in it.
    lastCommentId = rows.isEmpty() ? QString() : CommentBusiness::groupOf(*rows.last()).first()->commentId;
    // Has to come before showRows(), while the proxy still holds the old rows whose heights are to
    // be expected again.
    if (number == 0) expectHeightsOf(proxy->cellViewModels.mid(leadingRowCount), rows);
    // Page 0 replaces everything below the leading rows; later pages are added at the end.
    showRows((number ? proxy->cellViewModels : proxy->cellViewModels.first(leadingRowCount)) + rows);
}

// New rows may come in only when nothing else is about to change the list: no load, no change that
// the server hasn't answered, and no finger or swing moving the table.
bool CommentPageController::isAtRest() const {
    return load.isCompleted() && firstPage.isCompleted() &&
           CommentBusiness::changesAnswered == CommentBusiness::changesSent && !tableView->isTracking() &&
           !tableView->isDecelerating();
}

void CommentPageController::askForNews() {
    // nextPage is 0 until a first page has been shown, so the first load isn't doubled when the
    // page appears.
    if (!isOnScreen() || nextPage == 0) return;
    // Tries again after a second, and so on until the list is at rest or the page has left the
    // screen.
    if (!isAtRest()) return askForNewsSoon();
    const CommentTarget target = commentTarget();
    const ByHand byHand(false);
    commentBusiness
        ->getCommentListWithTargetId(target.id, target.source, "0", 0, target.isCreator, target.isManager)
        .continueWith(this, [this, sent = CommentBusiness::changesSent](const auto& ended) {
            // Dropped without a word, as nobody has asked for this load; the next occasion asks
            // again.
            if (ended.error()) return;
            if (ended.isCancelled()) return askForNewsSoon(); // by a later load
            const auto newest = commentBusiness->model().value<CellViewModels>();
            // The replies are fetched before the rows are merged, else a row that was unfolded
            // here would fold up under the reader.
            withAllReplies(newest).then(this, [=, this](Nothing) {
                // What it tells may be older than what is shown.
                const bool isNewest = commentBusiness->model().value<CellViewModels>() == newest;
                // Fetching takes time, so all is checked again: another load may have changed the
                // model, and a change sent since the request may be lacking in these rows.
                if (!isAtRest() || !isNewest || sent != CommentBusiness::changesSent) return askForNewsSoon();
                takeNews(newest);
            });
        });
}

// Puts all replies into those new rows whose comment is unfolded on this page; the others stay as
// they came. The requests are all sent in the loop, and the task that is returned waits for each
// of them.
AsyncTask<> CommentPageController::withAllReplies(const CellViewModels& newest) {
    const ByHand byHand(false);
    auto all = AsyncTask<>::withValue({});
    for (const auto& row : newest) {
        const Ref<CommentListItemModel> comment = CommentBusiness::groupOf(*row).first();
        CommentGroup shown = CommentRow(proxy.get(), comment->commentId).group();
        if (!CommentRow::isUnfolded(shown)) continue;
        // The replies shown stay as a basis, while the comment itself is the newer record.
        shown.first() = comment;
        const auto replies = commentBusiness->repliesTo(*comment);
        // Ends well even if the replies could not be fetched, so that one failure doesn't hold up
        // the news for the other rows.
        const auto unfolded = replies.continueWith(nullptr, [=](const AsyncTask<CommentGroup>& ended) {
            if (ended.succeeded())
                row->model = QVariant::fromValue(CommentRow::unfolded(shown, ended.result()));
        });
        all = all.then(nullptr, [unfolded](Nothing) { return unfolded; });
    }
    return all;
}

void CommentPageController::askForNewsSoon() {
    // Ten calls within the second lead to one request. The flag is taken down before asking,
    // because askForNews() may want to wait another second.
    if (std::exchange(willAskForNews, true)) return;
    mainQueueAfter(1, this, [this] {
        willAskForNews = false;
        askForNews();
    });
}

void CommentPageController::noteArrivals(const CellViewModels& rows) {
    if (!draft) return;
    // The draft learns from the list what has arrived, also when the answer to sending it was
    // lost.
    for (const auto& row : rows)
        for (const auto& comment : CommentBusiness::groupOf(*row))
            draft->noteListed(*comment);
    // Not while somebody is typing, as the text would vanish from under their hands.
    if (isOnScreen() && !inputView->textView->isFirstResponder()) draft->clearIfArrived();
}

void CommentPageController::takeNews(const CellViewModels& newest) {
    noteArrivals(newest);
    const CellViewModels shown = proxy->cellViewModels.mid(leadingRowCount);
    const CellViewModels rows = withNewComments(shown, newest);
    if (rows == shown) return;
    // read is the comment at the upper edge, or null while the post is still in view. still is the
    // one whose place on the screen is kept.
    const NSIndexPath read = readComment(), still = read ? stillComment(read, rows) : NSIndexPath();
    if (read && !still) return void(newsWait = true); // all in sight would go
    // Offset and place are taken before the rows change, since rectForRow() then answers for the
    // new list.
    const double offset = tableView->contentOffset().y();
    const double before = still ? tableView->rectForRow(still).top() : 0;
    const qsizetype place = still ? placeOfComment(*proxy->viewModelAtIndexPath(still), rows) : 0;

    const CellViewModels all = proxy->cellViewModels.first(leadingRowCount) + rows;
    // The rows are measured below, before showRows() runs, so their nibs and the proxy's list must
    // be ready by now.
    proxy->registerNibForTableView(rows);
    proxy->cellViewModels = all;
    const NSIndexPath now(0, leadingRowCount + place);
    for (NSIndexPath above(0, leadingRowCount); above < now; above.row++)
        proxy->heightForRow(tableView.get(), above); // an estimate would move what is read
    // If the merged list is no longer than the first page, paging starts anew from it. Otherwise
    // older rows are still below, and nextPage and lastCommentId stay as they were for them.
    rows.size() == newest.size() ? showPage(rows, 0) : showRows(all);
    setBegin(nextPage);
    setHasMoreData(mayHaveMore);
    // A comment that was at 500 and is now at 620 moves an offset of 480 to 600, so it stays where
    // it was on the screen.
    if (still) tableView->setContentOffset({0, offset + tableView->rectForRow(now).top() - before});
    const ByHand byHand(false);
    renewDeeds();
}

// With the view lifted by 300 and an offset of 100, the visible part begins at 400, and the row at
// 444 is the one that counts. If that is a leading row, or nothing has been scrolled away, the
// result is null and the list may change freely.
NSIndexPath CommentPageController::readComment() {
    constexpr double leastOfPost = 44;               // that somebody may still read
    const double hidden = -view()->transform().dy(); // above the keyboard's lift
    const double top = tableView->contentOffset().y() + hidden;
    const NSIndexPath path = tableView->indexPathForRowAtPoint({0, top + leastOfPost});
    return top > 0 && path && path.row >= leadingRowCount ? path : NSIndexPath();
}

// Goes down from the comment that is read to find one that the new rows still have in the same
// part, pinned or not. An unpinned one is taken at once. A pinned one is only kept in reserve, and
// the search then ends at the middle of the screen instead of its bottom. Null means that none in
// sight would stay.
NSIndexPath CommentPageController::stillComment(const NSIndexPath& read, const CellViewModels& rows) {
    const auto isPinned = [](const ZQ50TableViewCellViewModel& row) {
        return CommentBusiness::groupOf(row).first()->isTop;
    };
    const double bottom = tableView->bounds().bottom(), middle = tableView->bounds().center().y();
    NSIndexPath still;
    for (NSIndexPath path = read; const auto row = proxy->viewModelAtIndexPath(path); path.row++) {
        const double top = tableView->rectForRow(path).top();
        if (top >= (still ? middle : bottom)) break;
        const qsizetype place = placeOfComment(*row, rows);
        // A negative place says that the new rows don't have it.
        if (place < 0 || isPinned(*row) != isPinned(*rows[place])) continue; // it goes elsewhere
        if (!isPinned(*row)) return path;
        if (!still) still = path;
    }
    return still;
}

void CommentPageController::setLeadingRows(const CellViewModels& rows) {
    expectHeightsOf(proxy->cellViewModels.first(leadingRowCount), rows);
    // The old count cuts off the old leading rows and the new one is in force before showRows()
    // needs it: with 2 old and 3 new rows, mid(2) keeps the comments and leadingRowCount becomes
    // 3.
    showRows(rows + proxy->cellViewModels.mid(std::exchange(leadingRowCount, rows.size())));
}

void CommentPageController::showRows(const CellViewModels& rows) {
    proxy->cellViewModels = rows;
    proxy->registerNibForTableView(rows);
    tableView->reloadData();
    updateFooter();
}

void CommentPageController::updateFooter() {
    // Before the first page has come, an empty list says nothing yet, so the invitation to write
    // waits for it.
    const bool hasNone = nextPage > 0 && !mayHaveMore && proxy->cellViewModels.size() == leadingRowCount;
    tableView->setTableFooterView(hasNone ? noCommentFooter(footerText, view()->width()) : nullptr);
}

// Whoever has gone on to the comments keeps them in sight when the pictures above arrive.
void CommentPageController::calculateHeaderViewHeight(UIView* header) {
    const double width = view()->width(), before = header->height();
    // The header has to be out of sight entirely. The least of 1 keeps a header without a height
    // at offset 0 from counting as passed.
    const bool isAboveScreen =
        tableView->tableHeaderView() == header && tableView->contentOffset().y() >= std::max(before, 1.0);
    header->setFrame(
        {0, 0, width, header->systemLayoutSizeFitting({width, 0}, layoutPriorityRequired).height()});
    // Set again even if it is the same view, because a table takes up a header's new height only
    // then.
    tableView->setTableHeaderView(header);
    header->layoutIfNeeded();
    // If the header grows from 200 to 350, the offset grows by 150 and the same comments stay in
    // view.
    if (isAboveScreen)
        tableView->setContentOffset(tableView->contentOffset() + QPointF(0, header->height() - before));
}

void CommentPageController::insertCommentCell(const Ref<ZQ50TableViewCellViewModel>& row) {
    // A new comment goes below the pinned ones: with one leading row and two pinned comments it
    // gets row 3.
    NSIndexPath place(0, leadingRowCount);
    while (const auto there = proxy->viewModelAtIndexPath(place)) {
        if (!CommentBusiness::groupOf(*there).first()->isTop) break;
        place.row++;
    }
    proxy->insertViewModel(row, place);
    tableView->scrollToRow(place, UITableView::ScrollMiddle, true);
}

// Looks through the replies too, but finds only those that the rows hold; a folded row may lack
// some. Null if there is none.
Ref<CommentListItemModel> CommentPageController::listed(const QString& commentId) const {
    for (const auto& row : proxy->cellViewModels.mid(leadingRowCount))
        for (const auto& comment : CommentBusiness::groupOf(*row))
            if (comment->commentId == commentId) return comment;
    return nullptr;
}

void CommentPageController::handleTableCellEvent(const CellEvent& event) {
    const auto* cell = qobject_cast<CommentItemCell*>(event.cell.get());
    if (!cell) return;
    // Comes before the row is looked up, since that row has gone and its group would be empty. The
    // event brings the group, and its size counts the comment with its replies.
    if (event.number == CommentItemCell::Deleted)
        return countComments(-event.parameters.fourth().value<CommentGroup>().size());
    if (event.number == CommentItemCell::Unpinned) return void(loadComments({}, commentTarget().source));

    const CommentRow row = CommentRow::of(*cell->viewModel);
    const CommentGroup group = row.group();
    if (group.isEmpty()) return;
    switch (event.number) {
    case CellEvent::Selected:
        return beginReply(row, group.first());
    case CommentItemCell::AnswerReply:
        return beginReply(row, refIn<CommentListItemModel>(event.sender));
    case CommentItemCell::DeleteReply:
        // An index beyond the group gives null, which deleteReply() allows for.
        return deleteReply(row, group.value(event.sender.toInt()));
    case CommentItemCell::Report:
        return report("COMMENT", group.first()->commentId, group.first()->content);
    }
}

// Writing

void CommentPageController::takeUpDraft(const QString& key, const QString& nextKey) {
    const CommentTarget target = commentTarget();
    draft = make<CommentDraft>(key, target.source, target.id, nextKey);
    inputView->setDraft(draft);
    if (draft->isOnItsWay()) // from an earlier page, which will not list it here
        draft->sending().then(this, [=, this](Nothing) { fetchComments({}, target.source); });
}

QString CommentPageController::replyPlaceholder(const QString& name, bool answersReply) const {
    return "回复" + name + (answersReply ? "" : "：");
}

void CommentPageController::beginReply(const CommentRow& row, const Ref<CommentListItemModel>& answered) {
    // While a text is on its way no reply may begin, as answer() would change the values of the
    // reply that is being sent.
    if (row.group().isEmpty() || !view()->window() || draft->isOnItsWay()) return;
    if (!inputView->textView->becomeFirstResponder()) return;
    inputView->setShowNone(true);
    // The very same record as the row's first means that the comment itself is answered, not one
    // of its replies.
    const bool answersReply = answered != row.group().first();
    const QString name = shownName(answered->nickName1);
    NewComment begun;
    begun.targetId = answered->targetId;
    // Answering reply R of user U below comment C gives U as replyId, C as commentParentId and R
    // as replyCommentId. For the comment itself replyId is "0" and both others are C, so answers
    // to replies stay in the same row.
    begun.replyId = answersReply ? answered->userId : "0";
    begun.commentParentId = row.group().first()->commentId;
    begun.replyCommentId = answered->commentId;
    draft->answer(begun, name, replyPlaceholder(name, answersReply));
}

// It arrives also when the page has gone.
void CommentPageController::send() {
    using Answer = AsyncTask<Ref<AddCommentRequest>>;
    if (draft->isOnItsWay()) return;
    const CommentTarget target = commentTarget();
    // Shared, because the picture addresses are filled in only after the upload, when this method
    // has long returned.
    const auto sent = std::make_shared<NewComment>(draft->content());
    sent->targetSource = target.source;
    if (!draft->isReply()) sent->targetId = target.id;
    const Ref<Draft> text = draft->toSend();
    sent->requestId = text->requestId({sent->content});
    // Pictures belong to the page's comment; they stay there and wait when a reply is sent.
    const QVariantMap pictures = draft->isReply() ? QVariantMap() : draft->comment->pictureFiles();

    // A failed upload has told of itself.
    const Answer answer = uploadBusiness->addressesOf(pictures).then(
        nullptr, [sent, business = commentBusiness](const QStringList& addresses) {
            sent->imageUrls = addresses.join(';');
            const Answer adding = business->addCommentWithTagetId(*sent);
            // Tied to no page, so that a failure is told also after this one has closed.
            adding.continueWith(nullptr, [](const Answer& ended) {
                if (!ended.succeeded()) alertFailureOr("评论发送失败", ended.takeError());
            });
            return adding;
        });
    // A text that was turned down ends as cancelled for the draft, not as sent, although the
    // request itself succeeded.
    text->send([&] {
        return answer.then(nullptr, [](const Ref<AddCommentRequest>& answer) {
            return isTaken(*answer) ? AsyncTask<>::withValue({}) : AsyncTask<>::cancelled();
        });
    });
    showLoadingWhile(this, draft->sending());
    // Taken before the answer, for takeAnswer() to compare with. Without deeds the greatest number
    // makes that comparison false.
    const qint64 count = deeds() ? std::max(deeds()->commentCount(), deeds()->toldCommentCount())
                                 : std::numeric_limits<qint64>::max();
    // The name is taken along now, because the reply that holds it may be cleared by the time the
    // answer comes.
    keepWhile(this, answer).continueWith(this, [=, this, name = draft->answeredName()](const Answer& ended) {
        if (ended.succeeded()) return takeAnswer(ended.result(), *sent, name, count);
        if (ended.error().code == Refusal::Gone) draft->handBack();
        goOnWriting();
    });
}

void CommentPageController::takeAnswer(const Ref<AddCommentRequest>& answer, const NewComment& sent,
                                       const QString& answeredName, qint64 countBefore) {
    if (!isTaken(*answer)) {
        inputView->showSensitiveWord(answer->isIllegalWords);
        ZQHUD::alertWithMessage("评论内容不合法!", view());
        return goOnWriting();
    }
    inputView->textView->resignFirstResponder();
    // Tells whether it has added a row, so that a comment which the list has already isn't counted
    // twice.
    const auto show = [=, this, id = answer->commentId] {
        if (const auto earlier = listed(id)) { // its answer was lost, and it may have been changed since
            if (earlier->content != sent.content) fetchComments({}, sent.targetSource);
            return false;
        }
        const bool isReply = sent.commentParentId != "0";
        isReply ? showReply(sent, id, answeredName) : showComment(sent, id);
        return true;
    };
    // A page that was opened meanwhile may have got a count with it.
    const bool isCounted = deeds() && deeds()->toldCommentCount() > countBefore;
    // With 12 before sending and 13 told since, the new one is in the count already. The call with
    // 0 is still needed, as it brings the footer up to date.
    if (show()) countComments(isCounted ? 0 : +1);
    // Kept for fetchComments(): a first page that was asked for earlier may come without this
    // comment and replace the row just added.
    sentSinceAsked << show;
    ZQHUD::alertWithMessage("神评论发布成功！" + gainsText(answer->experience, answer->integral),
                            isOnScreen() ? view() : nullptr);
    replySucess();
    askForNewsSoon();
}

void CommentPageController::showComment(const NewComment& sent, const QString& commentId) {
    const CommentTarget target = commentTarget();
    const auto record = ownComment(sent, commentId);
    // The buttons in the row go by these two, so they are taken from the page's target for a
    // record that was made here.
    record->isPostCreator = target.isCreator;
    record->isHaveAllPermission = target.isManager;
    insertCommentCell(CommentBusiness::rowOf({record}));
}

void CommentPageController::showReply(const NewComment& sent, const QString& commentId,
                                      const QString& answeredName) {
    const auto record = ownComment(sent, commentId);
    // A reply to the comment itself names nobody as answered.
    if (sent.replyId != "0") record->nickName2 = answeredName;
    const CommentRow row(proxy.get(), sent.commentParentId);
    // Asked before the new reply is added, while the group is still as the server gave it.
    const bool mayLackReplies = CommentRow::isFolded(row.group());
    row.addReply(record);
    row.scrollToLastReply();
    if (!mayLackReplies) return;
    // The new reply is in sight at once; the ones that the folded row lacks follow, and as they
    // change its length, it is scrolled again. This needs only the row, not the page.
    commentBusiness->repliesTo(*row.group().first()).then(nullptr, [row](const CommentGroup& replies) {
        row.unfold(replies);
        row.scrollToLastReply();
    });
}

void CommentPageController::goOnWriting() {
    // Off the screen this would bring up the keyboard over another page.
    if (isOnScreen()) inputView->textView->becomeFirstResponder();
}

void CommentPageController::deleteReply(const CommentRow& row, const Ref<CommentListItemModel>& reply) {
    const auto deleted = [=, this](const AsyncTask<>& deletion) {
        if (!deletion.succeeded()) return alertFailureOr("删除评论失败", deletion.takeError());
        // Found by its id, not its index, because the list may have changed while the sheet was
        // open.
        row.removeReply(reply->commentId);
        countComments(-1);
        ZQHUD::alertWithMessage("删除评论成功");
    };
    CommentItemCell::askBeforeDeleting(this, [=, this] {
        // Without a reply the sheet's consent does nothing.
        if (reply) keepWhile(this, commentBusiness->delComment(*reply)).continueWith(this, deleted);
    });
}

void CommentPageController::countComments(int difference) {
    updateFooter();
    // Never falls below 0, even if more is deleted than the count knew of. The footer is brought
    // up to date also where there are no deeds.
    if (const Ref<Deeds> shown = deeds())
        shown->setCommentCount(std::max<qint64>(0, shown->commentCount() + difference));
}

// Praise and reports

void CommentPageController::praise() {
    if (!deeds()) return void(ZQHUD::alertWithMessage("点赞失败", view()));
    const TargetSource::Kind source = commentTarget().source;
    // The animation is only for praise that sendPraise() has accepted.
    if (sendPraise(deeds(), source, source != TargetSource::Post)) inputView->showAnimation();
}

void CommentPageController::report(const QString& targetType, const QString& targetId,
                                   const QString& targetContent) {
    view()->endEditing();
    const auto send = [=, this](const QString& reason) {
        reportBusiness->reportObjectWithReportType(reason, targetType, targetId, targetContent)
            .then(this, [this](Nothing) { reportTaken(); });
    };
    askOnSheet(this, {}, ReportBusiness::reasons(send));
}

void CommentPageController::reportTaken() { ZQHUD::alertWithMessage("举报提交成功", view()); }

// The keyboard

void CommentPageController::keyboardWillShow(const Notification& notification) {
    if (!inputView->textView->isFirstResponder()) return; // it is another page's
    // A reply goes without pictures, so their button is offered for a comment only.
    draft->isReply() ? inputView->setShowNone(true) : inputView->setOnlyShowPicBtn(true);
    lift(notification.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height(), notification);
}

void CommentPageController::keyboardWillHide(const Notification& notification) {
    inputView->setShowNone(false);
    lift(0, notification);
}

void CommentPageController::lift(double height, const Notification& keyboard) {
    // The whole view moves up by the keyboard's height, and the bar's background moves down by as
    // much within it, so that it seems to stand still. readComment() reads the lift back from this
    // transform, so the two must keep the same sign.
    UIView* bar = navigationBarBackground();
    UIView::animate(keyboard.userInfo[UIKeyboardAnimationDurationUserInfoKey].toDouble(), [&] {
        view()->setTransform(QTransform::fromTranslate(0, -height));
        if (bar) bar->setTransform(QTransform::fromTranslate(0, height)); // it stays behind the bar
    });
}

#include "moc_CommentPageController.cpp"
