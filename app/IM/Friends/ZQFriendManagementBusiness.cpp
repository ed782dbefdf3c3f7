/*
 * Finds the phone's place first and then asks the server for readers around it, so each page is
 * requested with the place located for that call. The answer becomes one row model per reader. A
 * place found after a failure marks the content as outdated.
 */
#include "app/IM/Friends/ZQFriendManagementBusiness.h"

#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

ZQFriendManagementBusiness::ZQFriendManagementBusiness() {
    promptsWhenEmpty = true;
    connect(fix.get(), &LocationFix::foundAfterFailure, this, &ZQBusiness::contentIsOutdated);
}

AsyncTask<> ZQFriendManagementBusiness::getRecommendBookFriendWithStart(const QVariant& start) {
    const auto request = fix->locate().then(this, [start](const Location& place) {
        // An empty cursor converts to 0, the start of the list.
        return ZQ50API::loadRecommendBookFriend(start.toLongLong(), place.latitude, place.longitude);
    });
    return loadPage(start, request, [](const Ref<ZQRecommendPeopleListRequest>& answer) {
        CellViewModels rows;
        for (const auto& reader : answer->recommendBookFriendsList)
            rows << ZQ50TableViewCellViewModel::modelWithNib("ZQNearPeopleCell", reader);
        return ListPart::byOffset(rows, true); // others may come near
    });
}

#include "moc_ZQFriendManagementBusiness.cpp"
