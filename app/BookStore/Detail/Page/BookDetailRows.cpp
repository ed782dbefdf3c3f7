#include "app/BookStore/Detail/Page/BookDetailRows.h"

#include "app/BookStore/Detail/Page/BookDetailBusiness.h"
#include "app/Shared/Posts/PostRows.h"

namespace {
using DetailRow = ZQ50TableViewCellViewModel;

template <typename Model>
Ref<DetailRow> row(const QString& name, const Model& model) {
    return DetailRow::modelWithNib(name, model);
}

Ref<DetailRow> headingRow(const QString& title) {
    return row("BookHeadingCell", QVariantMap{{"title", title}});
}

Ref<DetailRow> headerRow(const Ref<BookViewModel>& book) {
    const QString paper = "BookDetailHeaderCell";
    if (book->mediaType() == MediaType::EBook) return row(paper + "-Ebook", book);
    if (book->book().ebookModel()) return row(paper + "-ycEbook", book);
    return DetailRow::modelWithReuseIdentifier(book->rank().isEmpty() ? paper : paper + "-Rank", book, paper);
}

CellViewModels buyingRows(const BookDetailBusiness& business) {
    const auto* paper = business.paperBook();
    if (!paper) return {};
    CellViewModels rows;
    if (const auto stock = business.stock) {
        rows << DetailRow::modelWithReuseIdentifier(
            paper->isPreSale() ? "AddressCell-Presale" : "AddressCell", stock, "AddressCell");
        if (stock->model) rows << row("BookCountCell", stock);
    }
    return rows << row("BookServicesCell", paper->bookModel) << row("PaperBookBuyCell", business.viewModel);
}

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
    if (!rows.isEmpty()) rows.prepend(headingRow("推荐语"));
    return rows;
}

CellViewModels barRows(const Ref<BarHotArticleRequest>& answer) {
    if (!answer) return {};
    const Ref<BarDetailInfoModel> bar = answer->barInfo;
    CellViewModels rows{row("BookBarHeaderCell", BarDetailModel::modelWithModel(bar))};
    if (!bar) return rows << row("BookBarEmptyCell-NotExist", QVariant());
    if (answer->articles.isEmpty())
        rows << row("BookBarEmptyCell", bar);
    else
        rows << row("BookBarMemberCountCell", bar);
    for (const Ref<BarPostListModel>& post : answer->articles)
        rows << postRow(post);
    return rows << row("BookBarJumpCell", bar);
}
}

CellViewModels bookDetailRows(const BookDetailBusiness& business) {
    const Ref<BookViewModel> book = business.viewModel;
    if (!book) return {};
    CellViewModels rows{headerRow(book)};
    rows << buyingRows(business) << offerRows(business);
    rows << headingRow("内容简介") << row("BookBriefCell", book) << row("BookCatalogLinkCell", book);
    rows << recommendationRows(business) << barRows(business.bar);
    if (business.alsoViewed && !business.alsoViewed->bookModels().isEmpty())
        rows << row("AlsoViewCell", business.alsoViewed);
    const bool isSerial = business.ebook() && business.ebook()->book().ycEbook();
    return rows << headingRow("更多信息")
                << row(isSerial ? "BookExtreInfoCell-YcEbook" : "BookExtreInfoCell", book);
}
