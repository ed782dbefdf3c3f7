/*
 * Builds the list of rows for a book's page from whatever the business object holds at the moment.
 * Each section has its own helper that returns no rows while its data is absent, so the list can
 * be rebuilt after each answer and grows as they arrive. The nib names chosen here are also what
 * the controller compares when a row is tapped.
 */
#include "app/BookStore/Detail/Page/BookDetailRows.h"

#include "app/BookStore/Detail/Page/BookDetailBusiness.h"
#include "app/Shared/Posts/PostRows.h"

namespace {
using DetailRow = ZQ50TableViewCellViewModel;

template <typename Model>
Ref<DetailRow> row(const QString& name, const Model& model) {
    return DetailRow::modelWithNib(name, model);
}

// Only what stands in it can be tapped.
Ref<DetailRow> still(const Ref<DetailRow>& row) {
    row->isStill = true;
    return row;
}

Ref<DetailRow> headingRow(const QString& title) {
    return still(row("BookHeadingCell", QVariantMap{{"title", title}}));
}

// E-books and books with an ebookModel have nibs of their own. A ranked paper book differs just in
// its reuse identifier, "BookDetailHeaderCell-Rank", and still loads the nib
// "BookDetailHeaderCell".
Ref<DetailRow> headerRow(const Ref<BookViewModel>& book) {
    const QString paper = "BookDetailHeaderCell";
    if (book->mediaType() == MediaType::EBook) return row(paper + "-Ebook", book);
    if (book->book().ebookModel()) return row(paper + "-ycEbook", book);
    return DetailRow::modelWithReuseIdentifier(book->rank().isEmpty() ? paper : paper + "-Rank", book, paper);
}

// Rows for a paper book; other books get none. With a full stock answer there are four: address,
// count, services and buying. Without a stock object the first two are left out.
CellViewModels buyingRows(const BookDetailBusiness& business) {
    const auto* paper = business.paperBook();
    if (!paper) return {};
    CellViewModels rows;
    if (const auto stock = business.stock) {
        rows << DetailRow::modelWithReuseIdentifier(
            paper->isPreSale() ? "AddressCell-Presale" : "AddressCell", stock, "AddressCell");
        // The count row waits for the stock's model, while the address row is there as soon as the
        // stock object is.
        if (stock->model) rows << still(row("BookCountCell", stock));
    }
    return rows << still(row("BookServicesCell", paper->bookModel))
                << still(row("PaperBookBuyCell", business.viewModel));
}

// Offers for e-books: a link to the members' channel and one to the paper edition. Both can appear
// together, and a paper book gets neither.
CellViewModels offerRows(const BookDetailBusiness& business) {
    const auto* ebook = business.ebook();
    CellViewModels rows;
    if (ebook && ebook->book().channelHall) rows << row("CheckVipChannelCell", QString("会员专享"));
    if (ebook && ebook->hasAssociateBook()) rows << row("PaperBookCell", business.viewModel);
    return rows;
}

CellViewModels recommendationRows(const BookDetailBusiness& business) {
    CellViewModels rows;
    if (const QString editors = business.viewModel->book().editorRecommend; !editors.isEmpty())
        rows << row("EditorRecommendCell", QVariantMap{{"text", editors}});
    if (business.recommendations)
        for (const Ref<Result>& words : business.recommendations->result)
            rows << row("RecommendWordsCell", words);
    // The heading is added last, once it is known that something stands below it. An editors' text
    // and two recommendations make four rows; with neither, the section vanishes.
    if (!rows.isEmpty()) rows.prepend(headingRow("推荐语"));
    return rows;
}

// No answer yet means no rows, which differs from an answer without a bar: that gives the header
// and the "NotExist" row. A bar with two posts gives five rows: header, member count, two posts
// and the jump row.
CellViewModels barRows(const Ref<BarHotArticleRequest>& answer) {
    if (!answer) return {};
    const Ref<BarDetailInfoModel> bar = answer->barInfo;
    CellViewModels rows{still(row("BookBarHeaderCell", BarDetailModel::modelWithModel(bar)))};
    // Returns before the rows below, which need a bar.
    if (!bar) return rows << still(row("BookBarEmptyCell-NotExist", QVariant()));
    if (answer->articles.isEmpty())
        rows << still(row("BookBarEmptyCell", bar));
    else
        rows << still(row("BookBarMemberCountCell", bar));
    for (const Ref<BarPostListModel>& post : answer->articles)
        rows << postRow(post);
    return rows << row("BookBarJumpCell", bar);
}
}

// Empty until the book itself has loaded, because the sections read its view model. The order of
// the appends is the order on the page.
CellViewModels bookDetailRows(const BookDetailBusiness& business) {
    const Ref<BookViewModel> book = business.viewModel;
    if (!book) return {};
    CellViewModels rows{still(headerRow(book))};
    rows << buyingRows(business) << offerRows(business);
    rows << headingRow("内容简介") << row("BookBriefCell", book) << row("BookCatalogLinkCell", book);
    rows << recommendationRows(business) << barRows(business.bar);
    if (business.alsoViewed && !business.alsoViewed->bookModels().isEmpty())
        rows << still(row("AlsoViewCell", business.alsoViewed));
    const bool isSerial = business.ebook() && business.ebook()->book().ycEbook();
    return rows << headingRow("更多信息")
                << still(row(isSerial ? "BookExtreInfoCell-YcEbook" : "BookExtreInfoCell", book));
}
