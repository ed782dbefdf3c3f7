/*
 * Declares the row for a book of a bar, along with the test that tells paper books from electronic
 * ones.
 */
#pragma once

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "app/ZQFramework/Store/Records/MediaType.h"
#include "platform/ui/UILabel.h"

// The type is converted before comparing; a text that is no number becomes 0 and is compared as
// such.
inline bool isPaperBook(const BarBookModel& book) { return book.bookType.toInt() == MediaType::Paper; }

// Its model is a BarBookModel.
class BarBookCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, coverView)
    FIELD(Ref<UILabel>, bookName)
    FIELD(Ref<UILabel>, bookType)
    FIELD(Ref<UILabel>, introductionLabel)
    FIELD(Ref<UILabel>, publisherLabel)
public:
    void setModel(const QVariant& model) override;
};
