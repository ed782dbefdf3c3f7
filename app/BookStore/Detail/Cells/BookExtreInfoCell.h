#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UILabel.h"

// Who published a book, when, and how long it is. Its model is a BookViewModel.
class BookExtreInfoCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblPublisher)
    FIELD(Ref<UILabel>, lblIsbn)
    FIELD(Ref<UILabel>, dateLabel)
    FIELD(Ref<UILabel>, wordLabel)
    FIELD(Ref<UILabel>, bookSizeLabel)
public:
    void setModel(const QVariant& model) override;
};
