#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UILabel.h"

class EbookInfo;

void showCoverOf(const EbookInfo& book, ZQ50CoverView& cover); // with the flag of a paper book

// A related article; its model is an Articles record.
class ReferenceReadItemNoImageCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, title)
    FIELD(Ref<UILabel>, summary)
    FIELD(Ref<UILabel>, source)
public:
    void setModel(const QVariant& model) override;
};

class ReferenceReadItemImageCell : public ReferenceReadItemNoImageCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, image)
public:
    void setModel(const QVariant& model) override;
};

// Its model is an EbookInfo.
class BookInfoItemCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, bookCover)
    FIELD(Ref<UILabel>, bookTitle)
    FIELD(Ref<UILabel>, bookAuthor)
    FIELD(Ref<UILabel>, bookSummary)
public:
    void setModel(const QVariant& model) override;
};
