#pragma once

#include "app/ZQFramework/Store/Records/SaveImageModel.h"

// The pictures that one page has picked for publishing. They are files in a folder that all pages share, and
// a store removes none but its own. Who keeps a draft keeps their archive in it; a file that no draft names
// goes at the next start.
class PictureStore {
public:
    using Pictures = QList<Ref<SaveImageModel>>;

    static QString folder(); // made when it is missing
    static void removeForgotten();
    static void removeNamedIn(const QVariant& draft); // one that is given up, or has arrived

    static QVariantList archive(const Pictures& pictures);
    static Pictures unarchive(const QVariantList& archive);

    const Pictures& pictures() const { return held; }
    bool add(const UIImage& image);       // false when it can't be written
    void adopt(const Pictures& pictures); // those of a draft whose files are still there
    void remove(int index);
    void removeAll();

    QVariantMap files() const; // as BarUpLoadImageBusiness takes them

private:
    Pictures held;
};
