/*
 * Shows the book lists of one column as a paged table. The route or the caller fills in the column
 * code before the page is built; buildUI() then starts the first load, and later pages come
 * through loadData() with the cursor of the paging. The business supplies both the rows and, if no
 * title was given, the name for the page.
 */
#include "app/Home/SubHome/FeaturedBookListController.h"

#include "app/Home/SubHome/FeaturedBookListCell.h"
#include "app/Home/SubHome/SubHomeLinks.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(FeaturedBookListController)

Schemes FeaturedBookListController::schemes() const {
    // The column code is required because every request is made with it; the title can be left
    // out.
    return {{"booklistColumnCode", {Scheme::Required, "NSString"}},
            {"vcTitle", {Scheme::Optional, "NSString"}}};
}

void FeaturedBookListController::buildData() {
    // The business is set before the base's buildData() runs, so that it is there for the base to
    // use.
    business = featuredBooklistBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 140;
    connect(featuredBooklistBusiness.get(), &FeaturedBookListBusiness::titleChanged, this, [this] {
        // The name comes only with an answer, and must not replace a title that the caller chose.
        if (vcTitle.isEmpty()) setTitle(featuredBooklistBusiness->title());
    });
}

void FeaturedBookListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setTitle(vcTitle);
    setEnableRefreshAccessory(true);
    // An empty cursor asks for the first page, as the business reads it as offset 0.
    loadData({});
}

void FeaturedBookListController::loadData(const QVariant& cursor) {
    showLoading(featuredBooklistBusiness->fetchBookListWithBookCode(booklistColumnCode, cursor));
}

void FeaturedBookListController::handleTableCellEvent(const CellEvent& event) {
    // The casts rely on each row being a FeaturedBookListCell with a DigestList, the one kind that
    // the business makes.
    SubHomeLinks::openBookList(*refIn<DigestList>(static_cast<FeaturedBookListCell&>(*event.cell).model()));
}

ZQPromptMetadata FeaturedBookListController::promptMetadataForError(int code) {
    // Only an empty result gets its own prompt, with a way to refresh; other codes get a default
    // ZQPromptMetadata.
    return code == emptyResult ? ZQPromptMetadata{"blank_none", "这里还没有书单", refreshAnswer()}
                               : ZQPromptMetadata();
}

#include "moc_FeaturedBookListController.cpp"
