/*
 * Paints one tag cell from its name, row and chosen state, setting both colours either way because
 * the collection view reuses cells.
 */
#include "app/Start/FirstRun/ColdStartTagCollectionCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ColdStartTagCollectionCell)

void ColdStartTagCollectionCell::showTag(const QString& name, int row, bool isChosen) {
    static const struct {
        QColor chosenBackground, text;
    } colors[] = {{{146, 121, 92}, {167, 135, 96}},  {{99, 120, 166}, {116, 138, 190}},
                  {{99, 134, 166}, {116, 156, 190}}, {{129, 88, 153}, {153, 98, 174}},
                  {{85, 140, 153}, {80, 133, 144}},  {{106, 139, 82}, {125, 162, 85}}};
    // The six pairs repeat down the grid: row 7 takes the pair at 1, the same as row 1.
    const auto& own = colors[row % std::size(colors)];
    setTag(row);
    lblTagName->setText(name);
    lblTagName->setTextColor(isChosen ? QColor(Qt::black) : own.text);
    setBackgroundColor(isChosen ? own.chosenBackground : QColor(0, 0, 0, 51));
}

#include "moc_ColdStartTagCollectionCell.cpp"
