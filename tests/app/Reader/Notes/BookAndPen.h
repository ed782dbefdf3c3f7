#pragma once

#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "tests/app/Reader/Shell/ShelvedBook.h"

// A reader who marks the text of a book.
struct BookAndPen : ShelvedBook {
    static constexpr QPointF lowerRight{370, 660}, upperLeft{5, 8};

    BookAndPen() { ZQGlobal::setIsAlreadyShowDoLineTip(true); }

    void readAgain(const std::string& name = "book.epub"); // in any life
    void readAs(qint64 person);                            // a book that is this person's

    // The middle of the first of these words on the page.
    QPointF placeOf(const QString& words) const;
    void pressAndDrag(const QPointF& from, const QList<QPointF>& way);
    void dragHandle(const Ref<ZQTagView>& handle, const QList<QPointF>& way);
    void underline(const QString& word);
    void writeNote(const QString& word, const QString& text);

    static ZQSelectionHandlerMaster& selection() { return ZQSelectionHandlerMaster::shared(); }
    ZQBookMarkDatabaseManager::Marks notes() const;
    QStringList noteTexts() const;  // each as "passage|note"
    QStringList underlined() const; // the text above each note's lines on this page
};
