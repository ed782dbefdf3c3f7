/*
 * Answers the questions of BookViewModel from a single PaperBookModel. Where an e-book is meant,
 * as in bookId() and saleIdOfEbook(), it gives the ids of the associated e-book and not those of
 * the paper book.
 */
#pragma once

#include "app/Services/StoreBooks/BookViewModel.h"

class PaperBookModelViewModel : public BookViewModel {
    Q_OBJECT
    FIELD(Ref<PaperBookModel>, bookModel)
public:
    static Ref<PaperBookModelViewModel> viewModelWithModel(const Ref<PaperBookModel>& book); // null for null

    // bookModel must be set, which viewModelWithModel() does before it hands out the object.
    PaperBookModel& book() const override { return *bookModel; }
    QString bookId() const override { return book().ebookMediaId; }
    ActionButtons actionButtons() const override;
    QString catalog() const override { return "目录"; }
    QString brief() const override { return withLineBreaks(BookViewModel::brief()); }
    QString extract() const { return withLineBreaks(book().extract); }

    bool hasAssociateBook() const override { return book().hasEbook; }
    bool isPreSale() const override { return book().isPresale == 1; }
    bool isMobilePrice() const override { return book().isMobilePrice(); }
    // Zero means yes here, unlike isPresale, where 1 does.
    bool presentBell() const { return book().giveBellStatus == 0; }
    QString rank() const override;

    // These prices go to yuanText() undivided, whereas the e-book classes divide their paper
    // prices by 100.
    QString pbookPrice() const override { return ZQ50Formater::yuanText(book().bs_price()); }
    QString pbookOldPrice() const override { return ZQ50Formater::yuanText(book().originalPrice); }
    QString discount() const override { return discountText(book().bs_price(), book().originalPrice); }

    QString publisher() const override { return book().publisher; }
    QString publishDate() const override;
    QString ISBN() const override { return book().isbn; }
    QString wordNumber() const override { return book().paperWordCnt; }

private:
    QString saleIdOfEbook() const override { return book().ebookSaleId; }
    // The raw string matches the four characters backslash, r, backslash, n as written out in the
    // text, not a real line break.
    static QString withLineBreaks(QString text) { return text.replace(R"(\r\n)", "\n"); }
};
