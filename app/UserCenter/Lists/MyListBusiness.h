#pragma once

#include "app/ZQ50API/SelfType.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// A list of a user's things, ten a page, and how many there are in all.
class MyListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(std::optional<qint64>, totalCount, setTotalCount) // none before an answer

public:
    static constexpr int usualPageSize = 10;

protected:
    // For lists whose cursor is the time of their last row.
    template <typename Answer>
    ListPart partByTime(const CellViewModels& rows, const Answer& answer, quint64 lastTime) {
        setTotalCount(answer.totalCount);
        return ListPart::byCursor(rows, answer.hasNext, lastTime ? QVariant(lastTime) : QVariant());
    }
};
