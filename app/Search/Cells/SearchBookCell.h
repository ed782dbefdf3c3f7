/*
 * Declares the book cell of the search lists. setModel picks one of three private show methods by
 * the record's type, and those write the views through the shared setters below them. The cover's
 * size is held by two constraints, which change for printed books.
 */
#pragma once

#include "app/Services/Library/Covers/BookCoverView.h"
#include "app/ZQ50UI/Labels/ZQ50Label.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UIButton.h"

// Forward declarations are enough, as this header uses these types by reference alone.
class SearchMediaPaperList;
class ZQCloudBook;
class ZQEBook;
struct SearchBookPrices;

// A book of the store with its prices, or one of the shelf or the cloud shelf with its download's state.
class SearchBookCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, coverView)
    FIELD(Ref<BookCoverView>, shelfCoverView) // in its place for a book of the shelf
    FIELD(Ref<NSLayoutConstraint>, bookCoverWidth)
    FIELD(Ref<NSLayoutConstraint>, bookCoverHeight)
    FIELD(Ref<UIImageView>, rightConnerImageView)
    FIELD(Ref<UIButton>, downLoadButton)
    FIELD(Ref<ZQ50Label>, bookNameLabel)
    FIELD(Ref<ZQ50Label>, authorLabel)
    FIELD(Ref<ZQ50Label>, descriptionLabel)
    FIELD(Ref<ZQ50Label>, bookTypeLabel)
    FIELD(Ref<ZQ50Label>, price_paperBook)
    FIELD(Ref<ZQ50Label>, price_originalPrice)
    FIELD(Ref<ZQ50Label>, price_currentPrice)
    FIELD(Ref<UIImageView>, mobileOnlyImageView)
    FIELD(Ref<ZQLabel>, originPriceLabel)
    FIELD(Ref<NSLayoutConstraint>, originPriceConstraint)
public:
    void setModel(const QVariant& model) override;
    // Public, so that a list can switch a visible cell to the loading picture without binding the
    // model again.
    void showDownloading() { showDownloadState("jiazaizhong"); }

private:
    void showStoreBook(const SearchMediaPaperList& book);
    void showShelfBook(const ZQEBook& book);
    void showCloudBook(const ZQCloudBook& book);

    void showCover(const QString& address, bool isPaper);
    void setCoverSize(double width, double height);
    void showTexts(const QString& name, const QString& author, const QString& description,
                   const QString& type);
    void showDownloadState(const QString& image); // none hides the button
    void showPrices(const SearchBookPrices& prices);
    // Call it after showPrices: the old price's offset depends on whether the mobile-only picture
    // is visible.
    void handlePromotionList(const QVariantList& promotions);
};
