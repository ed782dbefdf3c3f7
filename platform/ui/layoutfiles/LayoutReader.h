/*
 * Declares a reader made for one LayoutFile, with its own XML stream. Its methods work on elements
 * by index rather than by pointer, and the texts of outlets and actions are kept in hashes beside
 * the file, since the names in them may belong to elements that come later.
 */
#pragma once

#include "platform/ui/layoutfiles/LayoutFile.h"

#include <QXmlStreamReader>

// Turns the text of a layout file into its elements, and notes every fault in it.
class LayoutReader {
public:
    explicit LayoutReader(LayoutFile& file) : file(file) {}

    void read(const QByteArray& text);
    // Static and handed out as a reference that is not const: a caller can change the table
    // itself, without a reader.
    static QHash<QString, void (*)(Object&, const QString&)>& extraAttributes();

private:
    void readElements(int parent);
    void readElement(int parent);
    void readAttribute(int index, const QString& name, const QString& text);
    void readProperty(int index, const QString& name, const QString& text);
    void findPlace(int index, const QString& property);
    void checkPlace(int index);

    // Names may come later in the file.
    void connectAll();
    void connectOutlets(int index);
    void connectAction(int index, const QString& text);
    void connectConstraints(int index);
    std::optional<LayoutElement::Outlet> findOutlet(int from, const QString& name,
                                                    const QMetaObject* type) const;
    int findItem(int index, const QString& name) const;

    LayoutElement::Path findProperty(const QMetaObject* type, const QString& path) const;
    void fault(int index, const QString& what);

    // Held by reference and not owned, so the layout file must outlive its reader.
    LayoutFile& file;
    QXmlStreamReader xml;
    const QMetaObject* ownerType = nullptr;
    QHash<int, QString> outletTexts;
    QHash<int, QString> actionTexts;
};
