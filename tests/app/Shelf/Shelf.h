/*
 * Puts books on the shelf by two roads. storeBook builds a record in memory that claims to be
 * downloaded, and shelve inserts it without a file behind it; imported writes a real file and
 * sends it through the import manager. ids reads the outcome back from the database. Files to be
 * imported lie in a temporary folder that goes away with the fixture.
 */
#pragma once

#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "tests/app/support/AppTest.h"

#include <QFileInfo>
#include <QTemporaryDir>

// An empty shelf, and ways to fill it.
struct Shelf : AppTest {
    QTemporaryDir outside;

    static QString written(const QString& path, const QByteArray& content = "text") {
        Files::writeAtomically(path, content);
        return path;
    }
    static QString inStoreFolder(const QString& name) {
        return ZQSandbox::zqCorporationBooksDirectory() + '/' + name;
    }

    // The one text serves as id and name. Nothing is stored until the book is passed on, for
    // instance to shelve.
    static Ref<ZQEBook> storeBook(const QString& id, int type = ZQEBook::Bought) {
        const auto book = ZQEBook::buildEbook();
        book->bookId = book->name = id;
        book->type = type;
        book->downloadState = ZQEBook::Downloaded;
        return book;
    }
    static Ref<ZQEBook> shelve(const Ref<ZQEBook>& book) {
        EXPECT_TRUE(ZQDatabaseManager::insertModelWithObject(*book));
        return book;
    }
    Ref<ZQEBook> imported(const QString& name, const QByteArray& content = "text") const {
        return make<ZQImportBookManager>()->importFile(written(outside.filePath(name), content),
                                                       ZQSandboxHelper::FromOtherApplication);
    }

    // The default argument is evaluated anew at each call, so ids() tells what the database holds
    // at that moment.
    static QStringList ids(const QList<Ref<ZQEBook>>& books = ZQDatabaseManager::getAllEBooks()) {
        QStringList ids;
        for (const auto& book : books)
            ids << book->bookId;
        return ids;
    }

    // One page, all in a colour such as "1 0 0".
    static QByteArray pdf(const QByteArray& color) {
        // Kept apart because the Length entry needs its size: "1 0 0" makes 5 + 19 = 24 bytes.
        const QByteArray drawing = color + " rg 0 0 70 100 re f";
        return "%PDF-1.4\n1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj\n"
               "2 0 obj<</Type/Pages/Count 1/Kids[3 0 R]>>endobj\n"
               "3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 70 100]/Contents 4 0 R>>endobj\n"
               "4 0 obj<</Length " +
               QByteArray::number(drawing.size()) + ">>stream\n" + drawing +
               "\nendstream endobj\ntrailer<</Root 1 0 R/Size 5>>\n%%EOF";
    }
};
