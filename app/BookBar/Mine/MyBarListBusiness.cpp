#include "app/BookBar/Mine/MyBarListBusiness.h"

#include "app/BookBar/Sharing/ZQMyBarBusiness.h"

AsyncTask<> MyBarListBusiness::load(int pageNo, const QString& barName) {
    const auto request = ZQ50API::loadMyBarListWithBarType(ZQMyBarBusiness::Both, pageNo, barName);
    return loadPage({}, request, [](const Ref<MyBarListRequest>& answer) {
        CellViewModels rows;
        for (const Ref<MyBarModel>& bar : answer->barList)
            rows << ZQMyBarBusiness::listRowOf(bar);
        return ListPart::byNumber(rows, false);
    });
}
