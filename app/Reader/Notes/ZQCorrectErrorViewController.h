#pragma once

#include "app/Reader/Notes/PassagePage.h"
#include "app/Services/Posting/Draft.h"

// Tells the seller of an error in a book's text. What was not sent is there again for the same passage.
class ZQCorrectErrorViewController : public PassagePage {
    Q_OBJECT
public:
    explicit ZQCorrectErrorViewController(const Passage& passage = {}, const QString& bookId = {})
        : PassagePage(passage), bookId(bookId) {}

    void buildUI() override;

private:
    Q_SLOT void send();

    QString bookId;
    Ref<Draft> draft;
};
