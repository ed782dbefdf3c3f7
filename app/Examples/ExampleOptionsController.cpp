/*
 * Offers the example books as a single choice. Building the rows also builds the option group,
 * with the option that matches chosenTitle selected. A tap checks its cell, and the Chosen event
 * then sends the title out through the chosen signal.
 */
#include "app/Examples/ExampleOptionsController.h"

#include "app/Examples/ExampleBooks.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExampleOptionsController)

Signal<CellViewModels> ExampleOptionsController::tableViewDataSourceSignal() {
    group = make<OptionGroup>();
    CellViewModels rows;
    for (const QVariantMap& book : exampleBooks()) {
        const auto option = make<ExampleOption>();
        option->title = book["title"].toString();
        option->optionsGroup = group.get();
        group->options << option;
        // Comes after the option has joined the group. If no title matches, nothing is selected at
        // first.
        if (option->title == chosenTitle) group->selectOption(option.get());
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("OptionCell", option);
    }
    return Signal<CellViewModels>::just(rows);
}

void ExampleOptionsController::handleZQ50CheckedTableViewCellEvent(ZQ50CheckedTableViewCell* cell,
                                                                   const NSIndexPath&, int event, UIView*) {
    if (event == CellEvent::Selected) cell->check();
    // The title is read from the group, not from the cell.
    if (event == ZQ50CheckedTableViewCell::Chosen) emit chosen(group->selectedOption<ExampleOption>()->title);
}

#include "moc_ExampleOptionsController.cpp"
