/*
 * Declares the row that opens a book's page, with its views bound as fields. A layout may leave
 * many of them null, but the cover, the blurred background, the rating and the review count are
 * used without a test and must be in each one. Taps leave as events, while downloads come back
 * through the overrides of StateButtonsCell.
 */
#pragma once

#include "app/BookStore/Detail/Buttons/StateButtonsCell.h"
#include "app/BookStore/Detail/Cells/IconTextView.h"
#include "app/ZQ50UI/Labels/ZQ50RatingView.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"

// The first row of a book's page. Its three layouts have only the views that their kind of book uses.
class BookDetailHeaderCell : public StateButtonsCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, coverView)
    FIELD(Ref<UIImageView>, blurView)
    FIELD(Ref<ZQ50RatingView>, ratingControl)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, reviewCountLabel)
    FIELD(Ref<UILabel>, wordLabel)
    FIELD(Ref<UILabel>, clickCountLabel)
    FIELD(Ref<UILabel>, viewEbook)
    FIELD(Ref<UILabel>, paperBookPriceLabel)
    FIELD(Ref<UILabel>, discountLabel)
    FIELD(Ref<UILabel>, originPriceLabel)
    FIELD(Ref<UILabel>, listPriceLabel) // a paper book's
    FIELD(Ref<UILabel>, activityTitleLabel)
    FIELD(Ref<UILabel>, notSupportLabel)
    FIELD(Ref<UIView>, imgLimitMark)
    FIELD(Ref<UIView>, mobilePriceFlagView)
    FIELD(Ref<UIImageView>, iconView)
    FIELD(Ref<UIImageView>, rightConnerImageView)
    FIELD(Ref<IconTextView>, rankView)
    FIELD(Ref<NSLayoutConstraint>, paperCoverWidthConstraint)
    FIELD(Ref<NSLayoutConstraint>, disCountLeftConstraint)
public:
    // Events share one number space with the button states, so a new value must not meet one of
    // those.
    enum Event { ViewEbook = 0, Author = 10, Cover = 11 }; // beside those of BDHButtonState

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    void changeOriginLabelTest(); // leaves out "原价："
    StartedBy nameOfButton(const UIView* button) const;

protected:
    // Null means that no button of this row follows the download.
    ButtonMachine machineOfDownload(const ZQEBook& download) const override;
    void downloadFinished(const ZQEBook& download) override;
    bool allowsTap(const ButtonMachine& machine) override;

private:
    void showMarks(const BookViewModel& book);
    void showPromotions(const BookViewModel& book);
    // An empty caption leaves the struck price alone.
    void showOriginPrice(const QString& caption, const QString& price);
    void tintBackground();

    // Follows the review count of the book now shown and is replaced with the next one.
    Subscription reviews;
};
