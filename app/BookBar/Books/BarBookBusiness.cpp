/*
 * Fetches the books related to a bar and turns each one into a row for BarBookCell. The caller
 * gets the task, and a failure is logged on the way.
 */
#include "app/BookBar/Books/BarBookBusiness.h"

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/Log.h"

AsyncTask<> BarBookBusiness::loadBarBookWithabarId(const QString& barId) {
    const auto read = [](const Ref<BarBookModelWrap>& answer) {
        CellViewModels rows;
        for (const Ref<BarBookModel>& book : answer->barBooks)
            rows << ZQ50TableViewCellViewModel::modelWithNib("BarBookCell", book);
        return ListPart::byNumber(rows, false);
    };
    // The cursor is empty because the answer is a single list with nothing to continue from.
    return loadPage({}, ZQ50API::fetchBarBookWithBarId(barId), read)
        .continueWithError(this, [](const AsyncTask<>& load) {
            if (load.error()) LogDebug("获取吧相关书籍失败 -- > %1", load.error());
        });
}

#include "moc_BarBookBusiness.cpp"
