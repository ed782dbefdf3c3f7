/*
 * Answers three separate questions: which bars a module has, which bars match a name, and whether
 * the user is a member of a bar. The first goes through the paging of the base class. The other
 * two are asked under names of their own and publish their answers as properties.
 */
#include "app/BookBar/Square/BarListBusiness.h"

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50API/Bar/BarLists.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Log.h"

AsyncTask<> BarListBusiness::loadMoreBarListWithModuleId(qint64 moduleId, const QVariant& pageNo,
                                                         int cellType) {
    constexpr int pageSize = 50;
    return loadPage(pageNo, ZQ50API::fetchMoreBarList(moduleId, pageNo.toInt()), [=](const auto& answer) {
        CellViewModels rows;
        for (const Ref<BarContentModel>& bar : answer->moreBarLists) {
            // SquareCell_list reads the type from the record to choose between the member and the
            // post count, so it has to be there before the row is shown.
            bar->cellType = cellType;
            rows << ZQ50TableViewCellViewModel::modelWithNib("SquareCell-list", bar);
        }
        // A full page is taken to mean that more may follow: 50 rows ask on, 49 end the list. If
        // the total is an exact multiple of 50, one more, empty page is asked for.
        return ListPart::byNumber(rows, rows.size() >= pageSize);
    });
}

void BarListBusiness::loadBarListWithBarName(const QString& name) {
    const auto answered = ask(ZQ50API::fetchBookBarListWhenCreateBar(name), "name");
    showIfSlow(answered.withoutValue());
    answered
        .then(this,
              [this](const Ref<CreatBarStatus>& answer) {
                  // Set before the model, so that a listener to the model finds the matching
                  // answer.
                  setIsExist(answer->isExist);
                  setModel(QVariant::fromValue(answer->barList));
              })
        .continueWithError(this, [this](const AsyncTask<>& search) {
            // A cancelled search is no failure and leaves loadError alone.
            if (search.isCancelled()) return;
            LogVerbose("请求吧列表失败");
            setLoadError(search.takeError());
        });
}

void BarListBusiness::isBarMemberWithBarId(const QString& barId) {
    if (barId.isNull()) return;
    ask(RawAnswer::accepted(ZQ50API::isBarMember(barId)), "member")
        .then(this, [this](const RawAnswer& answer) { setIsBarMember(truthOf(answer.data["isBarMember"])); })
        .continueWithError(this, [](const AsyncTask<>& check) {
            if (check.error()) LogVerbose("是否是吧成员error -- > %1", check.takeError());
        });
}

#include "moc_BarListBusiness.cpp"
