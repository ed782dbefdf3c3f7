#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UILabel.h"

// What a book is about; a long text is folded. Its model is a BookViewModel.
class BookBriefCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, briefLabel)
    FIELD(Ref<UILabel>, foldLabel)
public:
    void setModel(const QVariant& model) override;
};
