#include "app/Shared/Comments/CommentPageController.h"

#include "app/Common/Owner.h"
#include "app/Services/Posting/Praising.h"
#include "app/Shared/Comments/CommentItemCell.h"
#include "app/Shared/Comments/OwnComment.h"
#include "app/ZQ50UI/Input/TextDraft.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQ50UI/Widgets/ZQLabel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/components/KeyboardManager.h"
#include "platform/ui/components/LoadMoreFooter.h"

namespace {
void alertFailureOr(const QString& fallback, const Error& error) {
    ZQHUD::alertWithMessage(error.message.isEmpty() ? fallback : error.message);
}

bool isTaken(const AddCommentRequest& answer) {
    return !answer.isRefused() && answer.isIllegalWords.isEmpty();
}

Ref<UIView> noCommentFooter(const QString& text, double width) {
    const auto label = make<ZQLabel>(QRectF(0, 0, width, 50));
    label->setFont(UIFont::systemFontOfSize(14));
    label->setTextColor(Look::tertiary());
    label->setTextAlignment(NSTextAlignment::Center);
    label->setText(text.isNull() ? "勇士，快来做第一个回复本贴的人吧！" : text);
    return label;
}
}

void CommentPageController::buildData() {
    if (!business) business = make<ZQBusiness>();
    ZQTableContentViewController::buildData();
    const auto events =
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); });
    proxy = make<ZQ50TableViewProxy>(tableView.get(), Signal<CellViewModels>(), 222, events);

    inputView->defaultSendCommand = Command::withBlock(this, [this](const QVariant&) { sendComment(); });
    inputView->collectCommand = Command::withBlock(this, [this](const QVariant&) { praise(); });

    KeyboardManager::shared().disableInViewControllerClass(*metaObject());
    auto& center = NotificationCenter::shared();
    center.addObserver(this, UIKeyboardWillShowNotification, [this](const auto& n) { keyboardWillShow(n); });
    center.addObserver(this, UIKeyboardWillHideNotification, [this](const auto& n) { keyboardWillHide(n); });
}

void CommentPageController::buildUI() {
    ZQTableContentViewController::buildUI();
    tableView->setSeparatorStyle(UITableView::SeparatorNone);
    tableView->keyboardDismissMode = UIScrollView::DismissOnDrag;
    setEnableRefreshAccessory(true);
}

void CommentPageController::viewWillDisappear(bool animated) {
    ZQTableContentViewController::viewWillDisappear(animated);
    const UINavigationController* navigation = navigationController();
    const bool isOnlyCovered = navigation && navigation->viewControllers().contains(this);
    if (!isOnlyCovered) keepDraft();
}

// The list

AsyncTask<> CommentPageController::loadComments(const QVariant& cursor, TargetSource::Kind targetSource) {
    const AsyncTask<> task = fetchComments(cursor, targetSource);
    showLoading(task);
    task.continueWithError(nullptr, [](const AsyncTask<>& failed) { tellFailure(failed.error()); });
    return task;
}

AsyncTask<> CommentPageController::fetchComments(const QVariant& cursor, TargetSource::Kind targetSource) {
    const int number = cursor.toInt();
    const CommentTarget target = commentTarget();
    if (number == 0) setHasMoreData(false);
    const auto page = commentBusiness->getCommentListWithTargetId(
        target.id, targetSource, number ? lastCommentId : "0", sendsPageNumbers ? number : 0,
        target.isCreator, target.isManager);
    return page.withoutValue().continueWith(this, [=, this](const AsyncTask<>& ended) {
        if (ended.succeeded()) showPage(commentBusiness->model().value<CellViewModels>(), number);
        if (ended.isCancelled()) return ended;
        setBegin(nextPage);
        setHasMoreData(mayHaveMore || nextPage == 0); // the footer asks again for what has failed
        if (LoadMoreFooter* footer = LoadMoreFooter::of(tableView.get()))
            footer->setFailed(bool(ended.error()));
        return ended;
    });
}

void CommentPageController::showLoading(const AsyncTask<>& task) {
    ZQTableContentViewController::showLoading(task);
    if (!error()) view()->bringSubviewToFront(inputView.get()); // else a prompt covers it
}

void CommentPageController::showPage(const CellViewModels& rows, int number) {
    nextPage = number + 1;
    mayHaveMore = rows.size() >= CommentBusiness::fullPage;
    lastCommentId = rows.isEmpty() ? QString() : CommentBusiness::groupOf(*rows.last()).first()->commentId;
    showRows((number ? proxy->cellViewModels : proxy->cellViewModels.first(leadingRowCount)) + rows);
}

void CommentPageController::setLeadingRows(const CellViewModels& rows) {
    showRows(rows + proxy->cellViewModels.mid(std::exchange(leadingRowCount, rows.size())));
}

void CommentPageController::showRows(const CellViewModels& rows) {
    proxy->cellViewModels = rows;
    proxy->registerNibForTableView(rows);
    tableView->reloadData();
    updateFooter();
}

void CommentPageController::updateFooter() {
    const bool hasNone = nextPage > 0 && !mayHaveMore && proxy->cellViewModels.size() == leadingRowCount;
    tableView->setTableFooterView(hasNone ? noCommentFooter(footerText, view()->width()) : nullptr);
}

// Whoever has gone on to the comments keeps them in sight when the pictures above arrive.
void CommentPageController::calculateHeaderViewHeight(UIView* header) {
    const double width = view()->width(), before = header->height();
    const bool isAboveScreen =
        tableView->tableHeaderView() == header && tableView->contentOffset().y() >= std::max(before, 1.0);
    header->setFrame(
        {0, 0, width, header->systemLayoutSizeFitting({width, 0}, layoutPriorityRequired).height()});
    tableView->setTableHeaderView(header);
    header->layoutIfNeeded();
    if (isAboveScreen)
        tableView->setContentOffset(tableView->contentOffset() + QPointF(0, header->height() - before));
}

void CommentPageController::insertCommentCell(const Ref<ZQ50TableViewCellViewModel>& row) {
    NSIndexPath place(0, leadingRowCount);
    while (const auto there = proxy->viewModelAtIndexPath(place)) {
        if (!CommentBusiness::groupOf(*there).first()->isTop) break;
        place.row++;
    }
    proxy->insertViewModel(row, place);
    tableView->scrollToRow(place, UITableView::ScrollMiddle, true);
}

bool CommentPageController::isListed(const QString& commentId) const {
    return std::ranges::any_of(proxy->cellViewModels.mid(leadingRowCount), [&](const auto& row) {
        return std::ranges::any_of(CommentBusiness::groupOf(*row),
                                   [&](const auto& comment) { return comment->commentId == commentId; });
    });
}

void CommentPageController::handleTableCellEvent(const CellEvent& event) {
    const auto* cell = qobject_cast<CommentItemCell*>(event.cell.get());
    if (!cell) return;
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
        return deleteReply(row, group.value(event.sender.toInt()));
    case CommentItemCell::Report:
        return report("COMMENT", group.first()->commentId, group.first()->content);
    }
}

// Writing

void CommentPageController::sendComment() {
    const CommentTarget target = commentTarget();
    const auto comment = std::make_shared<NewComment>();
    comment->targetId = target.id;
    comment->targetSource = target.source;
    comment->content = inputView->textView->text();
    comment->replyId = comment->commentParentId = comment->replyCommentId = "0";

    // A failed upload has told of itself.
    const auto upload = showLoadingWhile(this, uploadBusiness->addressesOf(inputView->imageFiles()));
    lastSending = keepWhile(this, upload).then(this, [=, this](const QStringList& addresses) {
        comment->imageUrls = addresses.join(';');
        return send(commentBusiness->addCommentWithTagetId(*comment), [=, this](const QString& commentId) {
            const auto record = ownComment(*comment, commentId);
            record->isPostCreator = target.isCreator;
            record->isHaveAllPermission = target.isManager;
            inputView->deleteLocalImages(); // not those that wait on other pages
            if (!isListed(commentId)) insertCommentCell(CommentBusiness::rowOf({record}));
        });
    });
}

QString CommentPageController::replyPlaceholder(const QString& name, bool answersReply) const {
    return "回复" + name + (answersReply ? "" : "：");
}

void CommentPageController::beginReply(const CommentRow& row, const Ref<CommentListItemModel>& answered) {
    if (row.group().isEmpty() || !view()->window()) return;
    if (!inputView->textView->becomeFirstResponder()) return;
    inputView->setShowNone(true);
    const bool answersReply = answered != row.group().first();
    NewComment begun;
    begun.targetId = answered->targetId;
    begun.replyId = answersReply ? answered->userId : "0";
    begun.commentParentId = row.group().first()->commentId;
    begun.replyCommentId = answered->commentId;
    writeReply(begun, shownName(answered->nickName1));
}

void CommentPageController::writeReply(const NewComment& begun, const QString& name) {
    reply = begun;
    answeredName = name;
    const bool answersReply = reply.replyId != "0";
    inputView->setSendCommand(Command::withBlock(this, [this](const QVariant&) { sendReply(); }),
                              replyPlaceholder(answeredName, answersReply));
}

void CommentPageController::sendReply() {
    NewComment sent = reply;
    sent.targetSource = commentTarget().source;
    sent.content = inputView->textView->text();
    const auto show = [=, this, name = answeredName](const QString& commentId) {
        if (isListed(commentId)) return;
        const auto record = ownComment(sent, commentId);
        if (sent.replyId != "0") record->nickName2 = name;
        const CommentRow row(proxy.get(), sent.commentParentId);
        const bool mayLackReplies = CommentRow::isFolded(row.group());
        row.addReply(record);
        row.scrollToLastReply();
        if (!mayLackReplies) return;
        commentBusiness->repliesTo(*row.group().first()).then(nullptr, [row](const CommentGroup& replies) {
            row.unfold(replies);
            row.scrollToLastReply();
        });
    };
    lastSending = send(commentBusiness->addCommentWithTagetId(sent), show);
}

AsyncTask<> CommentPageController::send(const AsyncTask<Ref<AddCommentRequest>>& sending,
                                        const std::function<void(const QString&)>& show) {
    sending.continueWith(nullptr, [](const AsyncTask<Ref<AddCommentRequest>>& ended) {
        if (!ended.succeeded()) alertFailureOr("评论发送失败", ended.error()); // also when the page has gone
    });
    keepWhile(this, showLoadingWhile(this, sending))
        .continueWith(this, [=, this](const AsyncTask<Ref<AddCommentRequest>>& ended) {
            if (!ended.succeeded()) return goOnWriting();
            const Ref<AddCommentRequest> answer = ended.result();
            if (!isTaken(*answer)) {
                inputView->showSensitiveWord(answer->isIllegalWords);
                ZQHUD::alertWithMessage("评论内容不合法!", view());
                return goOnWriting();
            }
            inputView->textView->setText({});
            inputView->textView->resignFirstResponder();
            inputView->resignDefaultCommand();
            keepDraft(); // nothing
            const bool isCounted = isListed(answer->commentId);
            show(answer->commentId);
            if (!isCounted) countComments(+1);
            ZQHUD::alertWithMessage("神评论发布成功！" + gainsText(answer->experience, answer->integral),
                                    isOnScreen() ? view() : nullptr);
            replySucess();
        });
    return sending.then(nullptr, [](const Ref<AddCommentRequest>& answer) {
        return isTaken(*answer) ? AsyncTask<>::withValue({}) : AsyncTask<>::cancelled();
    });
}

void CommentPageController::goOnWriting() {
    if (isOnScreen()) inputView->textView->becomeFirstResponder();
}

void CommentPageController::deleteReply(const CommentRow& row, const Ref<CommentListItemModel>& reply) {
    const auto deleted = [=, this](const AsyncTask<>& deletion) {
        if (!deletion.succeeded()) return alertFailureOr("删除评论失败", deletion.error());
        row.removeReply(reply->commentId);
        countComments(-1);
        ZQHUD::alertWithMessage("删除评论成功");
    };
    CommentItemCell::askBeforeDeleting(this, [=, this] {
        if (reply) keepWhile(this, commentBusiness->delComment(*reply)).continueWith(this, deleted);
    });
}

void CommentPageController::countComments(int difference) {
    updateFooter();
    if (const Ref<Deeds> shown = deeds())
        shown->setCommentCount(std::max<qint64>(0, shown->commentCount() + difference));
}

// Drafts

void CommentPageController::takeUpDraft(const QString& key) {
    draftKey = key;
    TextDraft::whenTextMayBeLost(*this, [this] { keepDraft(); });
    const QVariantMap pictures = TextDraft::loadForm(draftKeyHere("picturesOn"));
    inputView->takeUpImages(PictureStore::unarchive(pictures["pictures"].toList()));
    connect(inputView.get(), &ZQInputBarView::imagesChanged, this,
            [this] { keepPictures(AsyncTask<>::cancelled()); });
    const QVariantMap kept = TextDraft::loadForm(draftKeyHere("replyOn"));
    holdsCommentDraft = kept.isEmpty();
    if (holdsCommentDraft) return inputView->textView->setText(TextDraft::load(Owner::key(draftKey)));
    NewComment begun;
    begun.targetId = kept["targetId"].toString();
    begun.replyId = kept["replyId"].toString();
    begun.commentParentId = kept["commentParentId"].toString();
    begun.replyCommentId = kept["replyCommentId"].toString();
    inputView->textView->setText(kept["text"].toString());
    writeReply(begun, kept["name"].toString());
}

void CommentPageController::keepDraft() {
    if (draftKey.isNull()) return;
    const QString text = inputView->textView->text();
    const bool isReply = inputView->isReply() && !text.isEmpty();
    const QVariantMap begun{{"text", text},
                            {"name", answeredName},
                            {"targetId", reply.targetId},
                            {"replyId", reply.replyId},
                            {"commentParentId", reply.commentParentId},
                            {"replyCommentId", reply.replyCommentId}};
    TextDraft::keep(draftKeyHere("replyOn"), isReply ? begun : QVariantMap(), lastSending);
    if (!isReply && !text.isEmpty()) holdsCommentDraft = true;
    if (holdsCommentDraft) TextDraft::keep(Owner::key(draftKey), isReply ? QString() : text, lastSending);
    keepPictures(isReply ? AsyncTask<>::cancelled() : lastSending); // a reply has none
}

void CommentPageController::keepPictures(const AsyncTask<>& sending) {
    const QVariantList pictures = PictureStore::archive(inputView->imageModels());
    TextDraft::keep(draftKeyHere("picturesOn"),
                    pictures.isEmpty() ? QVariantMap() : QVariantMap{{"pictures", pictures}}, sending);
}

QString CommentPageController::draftKeyHere(const QString& kind) const {
    const CommentTarget target = commentTarget();
    return Owner::key(QString("%1 %2 %3").arg(kind).arg(target.source).arg(target.id));
}

// Praise and reports

void CommentPageController::praise() {
    if (!deeds()) return void(ZQHUD::alertWithMessage("点赞失败", view()));
    const TargetSource::Kind source = commentTarget().source;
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

// The keyboard

void CommentPageController::keyboardWillShow(const Notification& notification) {
    if (!inputView->textView->isFirstResponder()) return; // it is another page's
    inputView->isReply() ? inputView->setShowNone(true) : inputView->setOnlyShowPicBtn(true);
    lift(notification.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height(), notification);
}

void CommentPageController::keyboardWillHide(const Notification& notification) {
    inputView->setShowNone(false);
    lift(0, notification);
}

void CommentPageController::lift(double height, const Notification& keyboard) {
    UIView* bar = navigationBarBackground();
    UIView::animate(keyboard.userInfo[UIKeyboardAnimationDurationUserInfoKey].toDouble(), [&] {
        view()->setTransform(QTransform::fromTranslate(0, -height));
        if (bar) bar->setTransform(QTransform::fromTranslate(0, height)); // it stays behind the bar
    });
}

#include "moc_CommentPageController.cpp"
