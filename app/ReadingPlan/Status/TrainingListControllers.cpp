/*
 * Drives the two lists behind the tabs: the shared controller handles loading, reporting and taps,
 * and each subclass supplies its fetch and the words for an empty or missing list. The owner sets
 * the ids and calls reloadFromStart; loadData then runs the subclass's fetch and emits didLoad at
 * its end.
 */
#include "app/ReadingPlan/Status/TrainingListControllers.h"

#include "app/Links/UserPages.h"
#include "app/ReadingPlan/Status/TrainingListCells.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ReadPlanStatusController)
REGISTER_CLASS(ReadPlanRankController)

namespace {
// None for the user's own rank.
Ref<UserBaseInfo> readerOfRow(const QVariant& model) {
    // News are tried first, then ranked members; any other model yields null, and the tap then
    // opens nothing.
    if (const auto news = refIn<Trainingnews>(model)) return news->userBaseInfo;
    const auto member = refIn<Trainingtops>(model);
    return member ? member->userBaseInfo : nullptr;
}
}

void TrainingListController::buildData() {
    business = listBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 90;
}

void TrainingListController::buildUI() {
    automaticallyAdjustsScrollViewInsets = false;
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
}

void TrainingListController::reloadFromStart() {
    setBegin({});
    // The empty cursor means the first page for both lists, although one counts by time and the
    // other by pages.
    loadData({});
}

void TrainingListController::loadData(const QVariant& cursor) {
    const AsyncTask<> load = fetch(cursor);
    showLoading(load);
    load.continueWith(this, [this](const AsyncTask<>& ended) {
        // A failed load is reported as well, so the owner can adjust its share button after an
        // error; a cancelled one stays silent.
        if (!ended.isCancelled()) emit didLoad();
    });
}

void TrainingListController::handleTableCellEvent(const CellEvent& event) {
    const auto* cell = qobject_cast<TrainingReaderCell*>(event.cell.get());
    // The two reader events are the highest numbers the cells define, starting at
    // NewsReaderTapped; smaller numbers are not taps on a reader.
    if (!cell || event.number < TrainingReaderCell::NewsReaderTapped) return;
    const Ref<UserBaseInfo> reader = readerOfRow(cell->model());
    if (reader) openPersonalPage(reader->pubCustId);
}

AsyncTask<> ReadPlanStatusController::fetch(const QVariant& cursor) {
    return listBusiness->fetchTrainsStatusWithProcessId(processId, trainingId, cursor);
}

ZQPromptMetadata ReadPlanStatusController::promptMetadataForError(int code) {
    // Other codes get empty metadata. The two handled here share a picture and differ in wording,
    // since an empty list invites reading while a missing one does not.
    if (code != emptyResult && code != ReadPlanStatusBusiness::listIsMissing) return {};
    return {"blank_shuba", code == emptyResult ? "空空的动态等你来读书..." : "计划动态不存在"};
}

AsyncTask<> ReadPlanRankController::fetch(const QVariant& cursor) {
    // The cursor is the number of pages loaded, and the ranks need no processId.
    return listBusiness->fetchTrainsRankWithTrainingId(trainingId, cursor);
}

ZQPromptMetadata ReadPlanRankController::promptMetadataForError(int code) {
    if (code != emptyResult && code != ReadPlanStatusBusiness::listIsMissing) return {};
    return {"ReadPlan_RankEmpty", code == emptyResult ? "空空的排名等你来冲榜..." : "排名不存在"};
}

#include "moc_TrainingListControllers.cpp"
