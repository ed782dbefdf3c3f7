/*
 * Fetches one page of a column's book lists, turns each list into a table row and tells the paging
 * base whether more can follow. The column's name arrives with the same answer and is published as
 * the title.
 */
#include "app/Home/SubHome/FeaturedBookListBusiness.h"

#include "app/ZQ50API/Feed/FeaturedBookList.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

AsyncTask<> FeaturedBookListBusiness::fetchBookListWithBookCode(const QString& code, const QVariant& begin) {
    constexpr int pageSize = 20;
    // A cursor that holds no number, such as the empty one of a first load, becomes offset 0.
    const qint64 start = begin.toLongLong();
    return loadPage(begin, ZQ50API::fetchBookListWithCode(code, start, pageSize),
                    [=, this](const Ref<FeaturedBookList>& answer) {
                        setTitle(answer->name);
                        CellViewModels rows;
                        for (const auto& list : std::as_const(answer->featuredBooklistArr))
                            rows << ZQ50TableViewCellViewModel::modelWithNib("FeaturedBookListCell", list);
                        // With start 20, 20 rows and a total of 45, 40 < 45 promises another page.
                        // An empty page ends the paging whatever the total says, so it can't ask
                        // for the same offset forever.
                        return ListPart::byOffset(rows,
                                                  !rows.isEmpty() && start + rows.size() < answer->total);
                    });
}

#include "moc_FeaturedBookListBusiness.cpp"
