/*
 * Turns the modules of the square into table sections, in the order given, one for each module of
 * bars or of tags. The template number of a module of bars picks the nibs of its rows. A module of
 * another kind is passed over.
 */
#include "app/BookBar/Square/SquareSection.h"

namespace {
enum SquareTemplate { PlainList = 1, WithMembers, WithPosts, BigPictures, BigAndSmall, SixPictures };

CellViewModels squareRowsOf(const BarContentModelWrap& bars) {
    using Row = ZQ50TableViewCellViewModel;
    constexpr double heightOfThree = 134;
    const qint64 look = bars.module->templateNo; // a plain list without one
    if (bars.barContents.isEmpty()) return {};
    // All bars share one row here, so its model is the whole list. Up to three bars get the fixed
    // height; with four it stays unknown and is measured later.
    if (look == SixPictures)
        return {Row::modelWithNib("SquareCell-smallPic", bars.barContents,
                                  bars.barContents.size() > 3 ? Row::unknownHeight : heightOfThree)};

    CellViewModels rows;
    // With BigAndSmall the first bar alone finds rows empty, so three bars give one bigSmallPic
    // row and two list rows.
    for (const Ref<BarContentModel>& bar : bars.barContents)
        if (look == BigPictures)
            rows << Row::modelWithNib("SquareCell-bigPic", bar);
        else if (look == BigAndSmall && rows.isEmpty())
            rows << Row::modelWithNib("SquareCell-bigSmallPic", bar);
        else
            rows << Row::modelWithNib("SquareCell-list", bar);
    return rows;
}
}

QList<SquareSection> SquareSection::sectionsOf(const QList<Ref<ZQModel>>& modules) {
    QList<Ref<TagContentModel>> allTags; // each cloud shows them all
    // This needs a pass of its own, since the first cloud must already hold the tags of later
    // modules.
    for (const Ref<ZQModel>& entry : modules)
        if (const auto* tags = qobject_cast<TagContentModelWrap*>(entry.get())) allTags << tags->tagContents;

    QList<SquareSection> sections;
    for (const Ref<ZQModel>& entry : modules)
        if (const auto* bars = qobject_cast<BarContentModelWrap*>(entry.get()))
            sections << SquareSection{bars->module, true, squareRowsOf(*bars)};
        else if (const auto* tags = qobject_cast<TagContentModelWrap*>(entry.get()))
            sections << SquareSection{tags->module,
                                      false,
                                      {ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
                                          "reuseIdentifier0", allTags, "TagViewCell")}};
    return sections;
}
