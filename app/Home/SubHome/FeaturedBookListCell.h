/*
 * Declares the table row for one book list; FeaturedBookListBusiness and SubHomeBusiness both name
 * it as a nib, so a change here shows on both pages.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The card of a DigestList.
class FeaturedBookListCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, bookCover)
    FIELD(Ref<UILabel>, title)
    FIELD(Ref<UILabel>, bookNames)
    FIELD(Ref<UILabel>, content)
    FIELD(Ref<NSLayoutConstraint>, bottomConstraint)
public:
    void setModel(const QVariant& model) override;
};
