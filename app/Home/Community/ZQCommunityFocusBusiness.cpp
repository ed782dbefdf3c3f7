/*
 * Loads what followed people have published, page by page, with the date of the last moment as the
 * cursor for the next page. Without an account it shows an empty list with an error instead.
 */
#include "app/Home/Community/ZQCommunityFocusBusiness.h"

#include "app/Home/Feed/FeedRows.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQFramework/Network/Refusals.h"

AsyncTask<> ZQCommunityFocusBusiness::getBookFriendMoments(const QVariant& createDateLong) {
    // A null cursor asks for the "new" moments, any other for the "old" ones from that date.
    const auto request = ZQ50API::getBookFriendMomentsWithAct(createDateLong.isNull() ? "new" : "old",
                                                              createDateLong.toString(), "10");
    return loadPage(createDateLong, request, [](const Ref<ZQBookFriendMomentsListRequest>& answer) {
        const auto& moments = answer->bookFriendMoments;
        CellViewModels rows;
        for (const auto& moment : moments)
            rows << feedRow(moment);
        return ListPart::byCursor(rows, true,
                                  moments.isEmpty() ? QVariant() : moments.last()->createDateLong);
    });
}

void ZQCommunityFocusBusiness::showSignedOut() {
    // Comes first, so that a page still on its way does not fill the list emptied below.
    stopAsking("content");
    emit willStartOver();
    setModel(QVariant::fromValue(CellViewModels()));
    setBegin({});
    setHasMoreData(false);
    setError({URLError::domain, Refusal::LoginExpired});
}

#include "moc_ZQCommunityFocusBusiness.cpp"
