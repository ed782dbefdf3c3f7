/*
 * Creates the view models of paper books and works out their buttons, rank and publishing date.
 * The buttons depend on whether the book has an e-book and whether that e-book is already here.
 */
#include "app/Services/StoreBooks/PaperBookModelViewModel.h"

#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"

Ref<PaperBookModelViewModel> PaperBookModelViewModel::viewModelWithModel(const Ref<PaperBookModel>& book) {
    if (!book) return nullptr;
    const auto viewModel = make<PaperBookModelViewModel>();
    viewModel->bookModel = book;
    return viewModel;
}

ActionButtons PaperBookModelViewModel::actionButtons() const {
    const BDHButtonState trial{"试读", BDHButtonState::PaperTrial};
    ActionButtons buttons;
    buttons.download = BDHButtonStateMachine::machineWithStates({{"加入购物车", BDHButtonState::AddToCart}});
    // Without an e-book there is just the extract to try, and without an extract the read button
    // gets no states.
    if (!hasAssociateBook()) {
        if (!book().extract.isEmpty()) buttons.read = BDHButtonStateMachine::machineWithStates({trial});
        return buttons;
    }
    const auto ebook = ZQShelfInterface::eBookFromShelf(bookId());
    // Being on the shelf isn't enough, the e-book must also be here. Otherwise the trial passes
    // through a downloading state and returns to the trial.
    buttons.read =
        ebook && ebook->holding().isHere
            ? BDHButtonStateMachine::machineWithStates({trial})
            : BDHButtonStateMachine::machineWithStates({trial, BDHButtonState::downloading(), trial});
    return buttons;
}

QString PaperBookModelViewModel::rank() const {
    // Both parts are needed, and a rank of 0 counts as none. A paperTop of 3 ends the text in
    // 榜第3名.
    if (book().rankCategory.isNull() || book().paperTop == 0) return {};
    return "Velmora" + book().rankCategory + QString("榜第%1名").arg(book().paperTop);
}

QString PaperBookModelViewModel::publishDate() const {
    return book().publishDate ? ZQ50Formater::stringFromInterval(book().publishDate) : QString();
}

#include "moc_PaperBookModelViewModel.cpp"
