/*
 * Loads the two paged lists about a training and turns each answer into table rows. The news
 * continue from a time, the ranks from the number of pages already loaded, and in both an empty
 * cursor converts to 0 and so asks for the start. The rank list also leaves the user's own rank in
 * myRank, where others can read it after the load.
 */
#include "app/ReadingPlan/Status/ReadPlanStatusBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/DateFormat.h"
#include "platform/core/Now.h"

namespace {
constexpr int statusPageSize = 10;
}

AsyncTask<> ReadPlanStatusBusiness::fetchTrainsStatusWithProcessId(qint64 processId, qint64 trainingId,
                                                                   const QVariant& lastModifyTime) {
    const auto request = ZQ50API::fetchTrainsStatusWithProcessId(processId, trainingId, statusPageSize,
                                                                 lastModifyTime.toDouble());
    return loadPage(lastModifyTime, request, [](const Ref<TrainingNewsWrap>& answer) {
        CellViewModels rows;
        QVariant next;
        for (const Ref<Trainingnews>& news : answer->trainingNews) {
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ReadPlanStatusCell", news);
            // Overwritten by each row, so the last one's time becomes the cursor of the next page.
            next = news->lastModifyTime;
        }
        return ListPart::byCursor(rows, rows.size() >= statusPageSize, next);
    });
}

AsyncTask<> ReadPlanStatusBusiness::fetchTrainsRankWithTrainingId(qint64 trainingId,
                                                                  const QVariant& pagesLoaded) {
    const int before = pagesLoaded.toInt();
    // Forgets the previous rank before the request starts, so that it is not taken for the new
    // list's while that loads.
    if (before == 0) myRank = nullptr;
    const auto request =
        ZQ50API::fetchTrainsRankWithTrainingId(trainingId, UserInfo::sharedInstance().userPubId,
                                               QString::number(before + 1), QString::number(statusPageSize));
    return loadPage(pagesLoaded, request, [this, before](const Ref<TrainingTopsWrap>& answer) {
        CellViewModels rows;
        // The assignment is meant. It runs for the first page only, so later pages leave the
        // stored rank untouched, and a null rank adds no row.
        if (before == 0 && (myRank = answer->myTrainingRank))
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ReadPlanRankCell", myRank);
        // Ranks are numbered here and carry on across pages: with 2 pages loaded, counting starts
        // from 20 and the first member gets 21.
        quint64 rank = quint64(before) * statusPageSize;
        for (const Ref<Trainingtops>& member : answer->trainingTops) {
            member->rankIndex = ++rank;
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ReadPlanRankCell", member);
        }
        return ListPart::byNumber(rows, rows.size() >= statusPageSize);
    });
}

QString ReadPlanStatusBusiness::fromatDateToStringWithDate(const QDateTime& date) {
    const QDate day = date.toLocalTime().date(), today = currentDateTime().date();
    if (day == today) return DateFormat::text(date, "HH:mm");
    // Compares calendar days, not hours: 23:50 seen at 00:10 is already yesterday. This test
    // precedes the one for the year, so 31 December still reads as yesterday on 1 January.
    if (day == today.addDays(-1)) return "昨天" + DateFormat::text(date, "HH:mm");
    return DateFormat::text(date, day.year() == today.year() ? "MM-dd" : "yyyy-MM-dd");
}

#include "moc_ReadPlanStatusBusiness.cpp"
