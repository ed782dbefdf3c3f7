/*
 * Asks for one page of a bar's members and turns each into a row under the master's or the
 * members' heading. pagesLoaded counts the pages that are already there, so null asks for page 1
 * and 2 asks for page 3.
 */
#include "app/BookBar/Members/BarMemberListBusiness.h"

#include "app/BookBar/Members/BarMemberListCell.h"
#include "app/Common/UserInfo.h"

AsyncTask<> BarMemberListBusiness::loadBarMemberListDataWithBarId(const QString& barId,
                                                                  const QVariant& pagesLoaded) {
    constexpr int pageSize = 50;
    const auto request = ZQ50API::fetchBookBarMemberListWithBarId(barId, pagesLoaded.toInt() + 1);
    return loadPage(pagesLoaded, request, [](const Ref<BarMemberListStatusModel>& answer) {
        CellViewModels rows;
        for (const Ref<BarMemberListModel>& member : answer->barMemberListModelArray) {
            const auto row = ZQ50TableViewCellViewModel::modelWithNib("BarMemberListCell", member, 60);
            row->isStill = UserInfo::isMe(member->userBaseInfo->pubCustId); // who has no such page
            row->sectionIdentifier = isBarMaster(*member) ? "吧主：" : "成员列表：";
            rows.insert(isBarMaster(*member) ? 0 : rows.size(), row);
        }
        // A full page of 50 means that there may be more: 49 rows end the list, while exactly 50
        // on the last page cost one more request.
        return ListPart::byNumber(rows, rows.size() >= pageSize);
    });
}

#include "moc_BarMemberListBusiness.cpp"
