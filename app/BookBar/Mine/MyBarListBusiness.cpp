/*
 * Loads the user's bars page by page and turns them into rows. A null cursor asks for page 1 and
 * starts the count anew.
 */
#include "app/BookBar/Mine/MyBarListBusiness.h"

#include "app/BookBar/Sharing/ZQMyBarBusiness.h"

AsyncTask<> MyBarListBusiness::loadMyBarList(const QVariant& cursor, const QString& barName) {
    const auto request =
        ZQ50API::loadMyBarListWithBarType(ZQMyBarBusiness::Both, cursor.toInt() + 1, barName);
    return loadPage(cursor, request, [=, this](const Ref<MyBarListRequest>& answer) {
        CellViewModels rows;
        for (const Ref<MyBarModel>& bar : answer->barList)
            rows << ZQMyBarBusiness::listRowOf(bar);
        // Counts the rows of all pages so far: with 45 bars in pages of 20 it goes 20, 40, 45 and
        // then stops. An empty page ends the list too, whatever barCnt says.
        shown = rows.size() + (cursor.isNull() ? 0 : shown);
        return ListPart::byNumber(rows, !rows.isEmpty() && shown < answer->barCnt);
    });
}
