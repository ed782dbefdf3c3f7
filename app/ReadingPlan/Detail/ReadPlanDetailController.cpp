/*
 * Runs the page of one reading plan. The business fetches the plan; its modelChanged fills the
 * header through showPlan, and its change of rows leads to showRows, which lays the last local
 * training update over the answer, works out the projection and sends the rows for the day chosen
 * in the header. A tap on a training goes to the reading business, which opens the book or has it
 * fetched. Download notifications then update the rows, and a completed one opens the book that is
 * still awaited. Bar, head and backdrop must exist before the first load starts.
 */
#include "app/ReadingPlan/Detail/ReadPlanDetailController.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/ReadingPlan/Celebrate/FinishCelebrateControllers.h"
#include "app/ReadingPlan/Status/ReadPlanStatusContentController.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/NewDay.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ReadPlanDetailController)

ReadPlanDetailController::~ReadPlanDetailController() { LogVerbose("计划详情页正常释放了"); }

void ReadPlanDetailController::buildData() {
    // From here on business and planDetailBusiness are the same object, so both signals connected
    // below come from one source.
    business = planDetailBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 160;
    proxy->showsWholeLists = true;
    connect(business.get(), &ZQBusiness::modelChanged, this, &ReadPlanDetailController::showPlan);
    connect(planDetailBusiness.get(), &ReadPlanDetailBusiness::planDetailCellViewModelsChanged, this,
            &ReadPlanDetailController::showRows);
}

void ReadPlanDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    view()->setBackgroundColor({245, 245, 245});
    buildHead();
    // Connected after buildHead, because followScrolling uses bar and backdrop without a null
    // check.
    connect(tableView.get(), &UIScrollView::contentOffsetChanged, this,
            &ReadPlanDetailController::followScrolling);
    observeNotifications();
    // Comes last: the answer ends in showPlan and showRows, which need the head, and an update
    // that arrives during the load needs its observer.
    loadData({});
}

void ReadPlanDetailController::buildHead() {
    backdrop = UINib::view<PlanDetailBackdrop>("PlanDetailBackdrop");
    backdrop->stretchBy(0);
    // Index 0 puts the backdrop behind the table's other subviews, while it still scrolls with
    // them.
    tableView->insertSubview(backdrop, 0);
    bar = make<PlanDetailBar>(*this);
    head = make<PlanCalendarMode>(bar, headerView, backdrop);
    connect(bar.get(), &PlanDetailBar::menuTapped, this, [this] { menu->showBelow(bar->menuButton()); });
    connect(bar.get(), &PlanDetailBar::calendarTapped, this, [this] {
        tableView->setContentOffset({0, 0}, true);
    });
    // This signal and dayStepped below end in the same method, which takes the day from the
    // header's clickCount() and not from the signal. The count must therefore be up to date before
    // either is emitted.
    connect(head.get(), &PlanCalendarMode::dayChosen, this, &ReadPlanDetailController::showChosenDay);
    connect(head.get(), &PlanCalendarMode::startSet, this, [this] {
        // Goes past loadData and so shows no loading view; the answer still reaches the page
        // through the signals connected in buildData.
        planDetailBusiness->fetchReadPlanDetailWithPlanId(planId, 0, "0"); // below the message of the success
    });
    connect(headerView.get(), &PlanDetailHeaderView::dayStepped, this,
            &ReadPlanDetailController::showChosenDay);
    connect(headerView.get(), &PlanDetailHeaderView::rewardTapped, this,
            &ReadPlanDetailController::celebrate);
    connect(headerView.get(), &PlanDetailHeaderView::pictureTapped, this,
            [this] { menu->modifyPlanBGImage(); });
}

void ReadPlanDetailController::observeNotifications() {
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, ReaderTrainingUpdateNotification, [this](const Notification& update) {
        // Kept before the load starts, since showRows reads it when the answer comes. Only one
        // update is held: one for another training replaces it.
        trainingUpdate = update.userInfo;
        loadData({});
    });
    center.addObserver(this, NewDayNotification, [this](const Notification&) {
        trainingUpdate.clear(); // it was about yesterday
    });
    for (const QString& change : {PostActivitySuccessNotification, JoinedActivitiesChangedNotification})
        center.addObserver(this, change, [this](const Notification&) { loadSilently(); });
    center.addObserver(this, BuyBookSuccessNotification,
                       [](const Notification&) { ZQHUD::alertWithMessage("购买成功"); });
    // Each way a download can end is paired with the status its row gets; a pause puts the row
    // back to Idle. The lambda copies the status with an initializer, as C++17 doesn't let a
    // structured binding be captured by its plain name.
    for (const auto& [name, status] :
         {std::pair(DownloadBookFileCompletedNotification, ReadPlanDetailCell::Downloaded),
          {DownloadBookFileFailedNotification, ReadPlanDetailCell::DownloadFailed},
          {DownloadBookFilePausedNotification, ReadPlanDetailCell::Idle}})
        center.addObserver(this, name, [this, status = status](const Notification& download) {
            // The cast gives null for an object that isn't an ZQEBook, and the notification is
            // then ignored. Without a message in userInfo the text is empty, which showDownload
            // replaces by its own wording.
            if (const auto book = qobject_cast<ZQEBook*>(download.object))
                downloadEnded(book->bookId, status, download.userInfo["message"].toString());
        });
}

void ReadPlanDetailController::loadData(const QVariant&) {
    showLoadingWhile(this,
                     tellServersWords(planDetailBusiness->fetchReadPlanDetailWithPlanId(planId, 0, "0")))
        .continueWith(this, [this](const AsyncTask<>& load) {
            if (load.isCancelled()) return;
            // After a failure the previous plan is still in the business, so its rows are sent
            // again, with the latest local update applied. Before any plan has come there is
            // nothing to send.
            if (load.error() && plan()) showRows(); // which are from the last time
            // A plan that was quit is a successful answer without content to show. It is turned
            // into an emptyResult error here, for which promptMetadataForError has the picture and
            // text.
            setError(load.succeeded() && planDetailBusiness->isQuitPlan ? Error{"isQuitPlan", emptyResult}
                                                                        : load.takeError());
        });
}

ZQPromptMetadata ReadPlanDetailController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"blank_mulu", "已退出此计划"} : ZQPromptMetadata();
}

UIStatusBarStyle ReadPlanDetailController::preferredStatusBarStyle() {
    // The style may be asked for before buildHead has made the bar; it is then the light one, as
    // over a bar that isn't opaque.
    return bar && bar->isOpaque() ? UIStatusBarStyle::Default : UIStatusBarStyle::LightContent;
}

void ReadPlanDetailController::showPlan() {
    head->setPlan(plan());
    // Stepping through the days is offered only while the plan is being read, not before its start
    // or after its end.
    headerView->setShowsStepper(plan()->status == PlanDetail::Reading);
    tableView->setTableHeaderView(headerView);
}

void ReadPlanDetailController::showRows() {
    // The order matters: the local update changes the trainings, the projection is worked out from
    // them, and showChosenDay reads the projection.
    syncLocalData();
    projection = ReadPlanDetailBusiness::allPlanTrainingViewModels(plan()->trainings, plan()->planRemainDay);
    showChosenDay();
    followScrolling(); // an activity may have been joined meanwhile
}

void ReadPlanDetailController::syncLocalData() {
    // A cleared update has no planId and reads as 0, so it matches no plan with a real id. An
    // update about another plan is passed over in the same way.
    if (trainingUpdate.value("planId").toLongLong() != plan()->planId) return;
    for (const Ref<Trainings>& training : plan()->trainings)
        if (training->mtId == trainingUpdate.value("trainigId").toLongLong())
            ReadPlanDetailBusiness::updateTrainModel(*training,
                                                     ZQReaderPlanManager::sharedReaderPlanManager()
                                                         .searchTraining(plan()->planId, training->mtId)
                                                         .get());
}

void ReadPlanDetailController::showChosenDay() {
    // Day 0 is today and a count of 2 takes the third map of the projection. A day beyond its end,
    // or a training that isn't in the day's map, gives a rate of 0 through the default of value().
    const qint64 day = headerView->clickCount();
    for (const Ref<Trainings>& training : plan()->trainings) {
        training->isFutureDay = day != 0;
        training->expectTotalFinishRate = projection.value(day).value(training->mtId);
    }
    // The trainings were changed in place and the list is the same as before, so it has to be sent
    // again for the rows to take up the new rates.
    rows.send(planDetailBusiness->planDetailCellViewModels());
}

void ReadPlanDetailController::followScrolling() {
    const double offset = tableView->contentOffset().y();
    bar->followScrolling(offset);
    // Only a pull below the top stretches the picture: an offset of -50 gives 50, one of 120 gives
    // 0.
    backdrop->stretchBy(std::max(-offset, 0.0));
    const bool isMember = planDetailBusiness->isMyActivity;
    // At the top, the bottom view of a user without an own activity stays as it is. For a member
    // the code goes on at any offset, so that the view is put away after joining.
    if (offset <= 0 && !isMember) return;
    // With three books the activity begins at 3 * 212 + 40 - 285 = 391: an offset of 392 sets the
    // constant to 0, one of 391 to 40. A member always gets 40.
    const double below = !isMember && offset > planDetailBusiness->locatioinOfActivityCell() ? 0 : 40;
    // This runs on each scroll step; without the check every one would start a new animation.
    if (bottomViewToSuperConstraint->constant() == below) return;
    view()->layoutIfNeeded(); // rows that come in meanwhile must not fly
    bottomViewToSuperConstraint->setConstant(below);
    UIView::animate(0.3, [this] { view()->layoutIfNeeded(); });
}

void ReadPlanDetailController::handleTableCellEvent(const CellEvent& event) {
    // Rows of trainings have their own event numbers, so they are dealt with first and return
    // before the number is compared with Selected.
    if (const auto row = qobject_cast<ReadPlanDetailCell*>(event.cell.get())) {
        const auto training = refIn<Trainings>(row->model());
        if (event.number == ReadPlanDetailCell::Read) read(training);
        if (event.number == ReadPlanDetailCell::Status) showStatusOf(training);
        if (event.number == ReadPlanDetailCell::Book)
            openBookPage({.mediaId = QString::number(training->mediaId)});
        return;
    }
    // The activity's rows have no common class to cast to here and are known by their reuse
    // identifiers. A renamed identifier must be changed here too, or the tap does nothing.
    static const QStringList ofActivity{"RecommendActivityCell", "MyActivityCell", "MoreCommentCell"};
    if (event.number == CellEvent::Selected && ofActivity.contains(event.cell->reuseIdentifier()))
        openPostPage({.id = planDetailBusiness->postId,
                      .kind = BarPostListModel::ReadingActivity,
                      .from = PostOrigin::Plan});
}

void ReadPlanDetailController::read(const Ref<Trainings>& training) {
    // The callbacks can run after an answer from the network, when the page may be gone; the
    // QPointer is then null and they do nothing.
    const QPointer page(this);
    const auto opened = [page] {
        if (page) page->startPlanByReading();
    };
    const auto downloading = [page, book = QString::number(training->mediaId)](bool isDownloading) {
        if (!page) return;
        // Only one book is awaited at a time. Starting a second download replaces the first, and
        // opening a book or failing to load one clears the wait, whichever book it was for.
        page->awaitedBook = isDownloading ? book : "";
        page->showDownload(book, isDownloading ? ReadPlanDetailCell::Downloading : ReadPlanDetailCell::Idle);
    };
    readingBusiness->openBookWithTrainingModel(training, this, opened, downloading, {});
}

void ReadPlanDetailController::startPlanByReading() {
    // The first book opened starts a plan that hasn't begun. Status and time are set in the plan
    // itself, which stays the same object in the business, so showPlan is called directly to bring
    // the header up to date.
    if (plan()->status == PlanDetail::NotStarted) {
        head->closeCalendarView();
        head->confirmAction();
        plan()->beginTime = millisecondsSince1970();
        plan()->status = PlanDetail::Reading;
        showPlan();
    }
    bar->removeGuideView();
}

void ReadPlanDetailController::showStatusOf(const Ref<Trainings>& training) {
    const auto status = make<ReadPlanStatusContentController>();
    status->traingsModel = training;
    status->planModel = plan();
    status->allViewModels = planDetailBusiness->trainsCellViewModels;
    // The position within the plan's trainings, found by comparing the Refs; it is -1 if the
    // training is no longer in the list.
    status->indexForDataArr = int(plan()->trainings.indexOf(training));
    ZQRoute::route().pushView(status);
}

void ReadPlanDetailController::showDownload(const QString& bookId, ReadPlanDetailCell::DownloadStatus status,
                                            const QString& message) {
    // A notification may come before the first plan, hence the check of plan(). The trainings are
    // the first rows of section 0, so the index in the list is also the row. The loop doesn't stop
    // at a match, as several trainings may share a book.
    for (int row = 0; plan() && row < plan()->trainings.size(); ++row) {
        Trainings& training = *plan()->trainings[row];
        if (QString::number(training.mediaId) != bookId) continue;
        training.downloadStatus = status;
        training.downloadMessage = message;
        if (status == ReadPlanDetailCell::DownloadFailed)
            ZQHUD::alertWithMessage(message.isEmpty() ? "下载失败" : message);
        proxy->updateCellAtIndexPath({0, row});
    }
}

// The book that was tapped last opens as soon as it is there, unless the user has gone on to something else.
void ReadPlanDetailController::downloadEnded(const QString& bookId, ReadPlanDetailCell::DownloadStatus status,
                                             const QString& message) {
    // The row is updated for any book of the plan, also one that isn't awaited.
    showDownload(bookId, status, message);
    if (bookId != awaitedBook) return;
    // Cleared before read(), which may set it again if the book turns out to need another
    // download.
    awaitedBook.clear();
    // A failed or paused download also ends the wait, so resuming it elsewhere later doesn't open
    // the reader from here.
    if (status != ReadPlanDetailCell::Downloaded || !isOnScreen()) return;
    for (const Ref<Trainings>& training : plan()->trainings)
        if (QString::number(training->mediaId) == bookId) return read(training);
}

void ReadPlanDetailController::celebrate() {
    const auto celebration = make<ReadPlanPlanFinishCelebrateController>();
    celebration->planId = plan()->planId;
    celebration->processId = plan()->processId;
    ZQRoute::route().pushView(celebration);
}

void ReadPlanDetailController::startActivity() {
    // The bars open only if the check of the sign-in answers true.
    if (isSignedInOrLogIn()) openBarsForActivity(plan());
}

#include "moc_ReadPlanDetailController.cpp"
