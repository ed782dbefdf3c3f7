/*
 * Asks the server for the layout of the sub-home and flattens its modules into one list of table
 * rows, in the server's order. The action name of a module picks the builder, and for a column its
 * type picks a further one. Most builders add a title row, then the content, then a row that leads
 * to more. The records are shared with the rows, so the marks set on them here are what the cells
 * later read.
 */
#include "app/Home/SubHome/SubHomeBusiness.h"

#include "app/Home/SubHome/SectionModels.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/Log.h"

namespace {
using SubHomeRow = ZQ50TableViewCellViewModel;

// Several things side by side, each tapped for itself.
template <typename Things>
Ref<SubHomeRow> rowOfSeveral(const QString& cell, const Things& things) {
    const auto row = SubHomeRow::modelWithReuseIdentifier(cell, things);
    row->isStill = true;
    return row;
}

// The usual title replaces only a null name; a name that is empty but not null is kept, and gives
// a heading without text.
CellViewModels titleRows(const SubData& module, const QString& usualTitle, const QString& image) {
    const auto header = make<SectionHeaderModel>();
    header->headerTitle = module.name.isNull() ? usualTitle : module.name;
    header->headerImageName = image;
    return {SubHomeRow::modelWithReuseIdentifier("SectionTitleCell", header)};
}

using More = SectionFooterModel;

// The column is passed only where the target page needs its code, as for book lists and
// activities; channels and the bar square open without one.
Ref<SubHomeRow> moreRow(const QString& title, More::Target target, const Ref<SubData>& column = nullptr) {
    const auto footer = make<More>();
    footer->target = target;
    footer->footerTitle = title;
    footer->subSubData = column;
    return SubHomeRow::modelWithReuseIdentifier("MoreCell", footer, {}, 28);
}

CellViewModels bookListRows(const Ref<SubData>& column) {
    CellViewModels rows = titleRows(*column, "精选书单", "Community_bookList");
    for (const auto& list : std::as_const(column->digestListArr))
        rows << SubHomeRow::modelWithNib("FeaturedBookListCell", list);
    // The mark is set on the record after its row was made, which works because row and column
    // share the object. FeaturedBookListCell reads it to choose its lower inset. The check is
    // needed, as last() must not be called on an empty list.
    if (!column->digestListArr.isEmpty()) column->digestListArr.last()->lastCellStr = "YES";
    return rows << moreRow("更多精选书单", More::BookLists, column);
}

CellViewModels channelRows(const SubData& column) {
    return titleRows(column, "达人频道", "Community_owner")
           << rowOfSeveral("ChannelCell", column.channelListArr) << moreRow("进入频道", More::Channels);
}

// Puts two tags in a row: 5 tags give rows of 2, 2 and 1, since mid() stops at the end of the
// list. The first tag is marked so that its row gets the larger top margin. Unlike the other
// columns, this one has neither a title nor a footer.
CellViewModels tagRows(const QList<Ref<TaglinkList>>& tags) {
    if (!tags.isEmpty()) tags.first()->isFirstCell = true;
    CellViewModels rows;
    for (int left = 0; left < tags.size(); left += 2)
        rows << rowOfSeveral("ActiveTagCell", tags.mid(left, 2));
    return rows;
}

CellViewModels activityRows(const Ref<SubData>& column) {
    CellViewModels rows = titleRows(*column, "读书活动", "Community_readActivity");
    for (const auto& post : std::as_const(column->activityListArr))
        rows << SubHomeRow::modelWithReuseIdentifier("ReadActivtiyInDiscoverCell", post);
    return rows << moreRow("更多精选活动", More::Activities, column);
}

// Guides are shown just like book lists. A column of an unknown type gives no rows, so the rest of
// the page still appears.
CellViewModels columnRows(const Ref<SubData>& column) {
    switch (column->columnType) {
    case SubData::BookLists:
    case SubData::Guides:
        return bookListRows(column);
    case SubData::Channels:
        return channelRows(*column);
    case SubData::Tags:
        return tagRows(column->taglinkListArr);
    case SubData::Activities:
        return activityRows(column);
    default:
        return {};
    }
}

CellViewModels squareRows(const SubData& square) {
    CellViewModels rows = titleRows(square, "书吧广场", "Community_bar");
    // Each group becomes one row, whose first bar is shown large and the others in a strip.
    for (const auto& group : square.squareInfoArr)
        rows << rowOfSeveral("BarCell", group->barContents);
    return rows << moreRow("进入书吧广场", More::BarSquare);
}

// Flattens the groups into one row per review, paired with its book by position.
CellViewModels reviewRows(const SubData& reviews) {
    CellViewModels rows = titleRows(reviews, "精选书评", "Community_bookComment");
    for (const auto& group : reviews.bookReviewListArr)
        for (int position = 0; position < group->articleContent.size(); ++position) {
            const auto pair = make<FeaturedReview>();
            pair->review = group->articleContent[position];
            // value() gives a null Ref if there are fewer books than reviews: with 3 reviews and 2
            // books, the third has none. The cell then hides the cover and the book's line.
            pair->book = group->bookInfo.value(position);
            rows << SubHomeRow::modelWithNib("FeaturedBookReviewsCell", pair);
        }
    return rows;
}

// Modules with other action names are skipped without an error. Every module must carry data with
// a subData, which is read before the name is compared.
CellViewModels moduleRows(const List& module) {
    const Ref<SubData>& data = module.data->subData;
    if (module.actionName == "block") return {rowOfSeveral("BannerCell", data->bannerArr())};
    if (module.actionName == "column") return columnRows(data);
    if (module.actionName == "queryHomeSquare") return squareRows(*data);
    if (module.actionName == "queryBookReview") return reviewRows(*data);
    return {};
}
}

AsyncTask<> SubHomeBusiness::fetchNewDiscoverData() {
    const auto layout = askForContent(ZQ50API::fetchNewDiscoverData());
    // Logging hangs on the request as a branch of its own; the task that is returned is the one
    // below, which builds the rows.
    layout.continueWith(this, [](const auto& ended) {
        if (ended.error()) LogInfo("获取新发现数据失败:%1", ended.error());
    });
    return layout.then(this, [this](const Ref<SubHomeModel>& answer) {
        CellViewModels rows;
        for (const auto& module : std::as_const(answer->listArr))
            rows << moduleRows(*module);
        // The whole list replaces the model at once, as this page has no paging. The model is set
        // even when empty, so rows of an earlier load don't stay, and the error then tells the
        // page that there is nothing to show.
        setModel(QVariant::fromValue(rows));
        if (rows.isEmpty()) setError(emptyError());
    });
}

#include "moc_SubHomeBusiness.cpp"
