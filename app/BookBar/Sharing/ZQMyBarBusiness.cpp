/*
 * Loads the user's bars page by page, searches them by name and remembers which bar was last
 * shared to. List loads add their rows to those in the model, while a search keeps its rows in
 * searchMyBarModels, so leaving the search brings the list back without a new request. Both set
 * the same hasMoreData flag. The remembered id is read anew on each combined load and moves that
 * bar to the top.
 */
#include "app/BookBar/Sharing/ZQMyBarBusiness.h"

#include "app/Common/Owner.h"
#include "app/ZQ50API/Bar/BarActions.h"
#include "platform/core/UserDefaults.h"

namespace {
QString lastSharedBarKey() { return Owner::key("keyOfSelectBarID"); }

bool isPartOfMore(const MyBarListRequest& answer) {
    // Compares this page alone with the count. With 45 bars in pages of 20, the last page of 5
    // still counts as part of more, and the empty page after it ends the list.
    return !answer.barList.isEmpty() && answer.barList.size() < answer.barCnt;
}
}

Ref<ZQ50TableViewCellViewModel> ZQMyBarBusiness::listRowOf(const Ref<MyBarModel>& bar) {
    const auto row = ZQ50TableViewCellViewModel::modelWithNib("SquareCell-list", bar);
    row->sep_visible = false; // the cell has a line of its own for these
    return row;
}

QString ZQMyBarBusiness::preSelectBarID() { return UserDefaults::standard().string(lastSharedBarKey()); }

void ZQMyBarBusiness::storeSelectBarID(const QString& barID) {
    UserDefaults::standard().set(lastSharedBarKey(), barID);
    UserDefaults::standard().synchronize();
}

ZQMyBarBusiness::Task ZQMyBarBusiness::askForPage(Kind kind, int pageIndex) {
    return askForContent(ZQ50API::loadMyBarListWithBarType(kind, pageIndex));
}

CellViewModels ZQMyBarBusiness::rowsBefore(int pageIndex) const {
    // A model that is still null gives no rows, so a later page can be added to it without a
    // check.
    return pageIndex == 0 ? CellViewModels() : model().value<CellViewModels>();
}

ZQMyBarBusiness::Task ZQMyBarBusiness::loadOneKind(Kind kind, int pageIndex) {
    return askForPage(kind, pageIndex).then(this, [=, this](const Ref<MyBarListRequest>& answer) {
        CellViewModels rows = rowsBefore(pageIndex);
        for (const Ref<MyBarModel>& bar : answer->barList)
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
                kind == Created ? "ZQMyInstallBarCell" : "ZQMyJoinedBarCell", bar);
        setTotalCount(answer->barCnt);
        // Counts all rows so far: 40 of 45 leave more to load, 45 of 45 don't. The flag is set
        // before the model, so whoever reacts to the new model finds it up to date.
        setHasMoreData(rows.size() < answer->barCnt);
        setModel(QVariant::fromValue(rows));
        return answer;
    });
}

ZQMyBarBusiness::Task ZQMyBarBusiness::loadMyInstallAndJoinedBarAtPageIndex(int pageIndex) {
    return askForPage(Both, pageIndex).then(this, [=, this](const Ref<MyBarListRequest>& answer) {
        const QString firstBar = preSelectBarID();
        CellViewModels rows = rowsBefore(pageIndex);
        // The remembered bar goes to the front when its page arrives, even if that is a later one.
        // Rows 1, 2 and a page with 3, 4, where 4 is remembered, become 4, 1, 2, 3.
        for (const Ref<MyBarModel>& bar : answer->barList)
            rows.insert(!firstBar.isEmpty() && bar->barId == firstBar ? 0 : rows.size(), listRowOf(bar));
        setHasMoreData(isPartOfMore(*answer));
        setModel(QVariant::fromValue(rows));
        return answer;
    });
}

ZQMyBarBusiness::Task ZQMyBarBusiness::searchMyInstallAndJoinedBarAtPageIndex(int pageNo,
                                                                              const QString& barName) {
    // Asked under a name of its own, so that a search can be stopped without touching a list load.
    return ask(ZQ50API::loadMyBarListWithBarType(Both, pageNo, barName), "search")
        .then(this,
              [this](const Ref<MyBarListRequest>& answer) {
                  CellViewModels rows;
                  for (const Ref<MyBarModel>& bar : answer->barList)
                      rows << listRowOf(bar);
                  setHasMoreData(isPartOfMore(*answer));
                  // Replaces the earlier result, whatever the page number; nothing is added up
                  // here.
                  setSearchMyBarModels(QVariant::fromValue(rows));
                  return answer;
              })
        .continueWithError(this, [this](const Task& search) {
            // A stopped search has no error and leaves flag and error as they are.
            if (!search.error()) return;
            setHasMoreData(false);
            setError(search.takeError());
        });
}

AsyncTask<Ref<ZQ50Request>> ZQMyBarBusiness::editMyBarInfo(const MyBarModel& bar) {
    return ZQ50API::editBarDescriptionWithBarInfo(bar.barId, bar.barName, bar.barDesc);
}

#include "moc_ZQMyBarBusiness.cpp"
