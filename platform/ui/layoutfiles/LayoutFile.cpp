/*
 * Finds layout files by name, reads each into a flat list of elements and makes objects from it.
 * LayoutReader fills the elements; a LayoutMaker, new for each loading, turns them into objects
 * and has to be closed with finish. What named has read is shared and read-only, and stays known
 * until addFolder is called.
 */
#include "platform/ui/layoutfiles/LayoutFile.h"

#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/layoutfiles/LayoutMaker.h"
#include "platform/ui/layoutfiles/LayoutReader.h"

#include <QDirIterator>
#include <QFile>
#include <QRegularExpression>

namespace {
QStringList& folders() {
    static QStringList all{Bundle::path() + "/layouts"};
    return all;
}

// Where each file lies: scenes by storyboard and identifier, all files also by their own names alone.
QHash<QString, QString>& paths() {
    static QHash<QString, QString> found;
    if (!found.isEmpty()) return found;
    for (const QString& folder : folders()) {
        // The first file of a name wins. As addFolder puts its folder in front, files there
        // replace those of the same name in the bundle. Main/Login.xml in a folder gets the name
        // Main/Login.
        for (QDirIterator files(folder, {"*.xml"}, QDir::Files, QDirIterator::Subdirectories);
             files.hasNext();) {
            const QString path = files.next();
            const QString name = path.mid(folder.size() + 1).chopped(4);
            if (!found.contains(name)) found.insert(name, path);
        }
    }
    for (const QString& name : found.keys()) {
        const QString last = name.section('/', -1);
        // Main/Login is also found as Login, unless a file directly in a folder has that name
        // already.
        if (!found.contains(last)) found.insert(last, found.value(name));
    }
    return found;
}

QHash<QString, std::shared_ptr<const LayoutFile>>& known() {
    static QHash<QString, std::shared_ptr<const LayoutFile>> files;
    return files;
}
}

bool LayoutElement::isController() const { return type->inherits(&UIViewController::staticMetaObject); }

void LayoutFile::addFolder(const QString& path) {
    folders().prepend(path);
    // Both caches go, as names may now lead to other files; whoever still holds a LayoutFile keeps
    // it.
    paths().clear();
    known().clear();
}

void LayoutFile::addAttribute(const QString& name, void (*set)(Object&, const QString&)) {
    LayoutReader::extraAttributes().insert(name, set);
}

bool LayoutFile::exists(const QString& name) { return paths().contains(name); }

QStringList LayoutFile::allNames() {
    QStringList names;
    QSet<QString> seen;
    QStringList all = paths().keys();
    // Longest first, so that a file known as both Main/Login and Login is listed once, by its full
    // name.
    std::sort(all.begin(), all.end(), [](const QString& a, const QString& b) { return a.size() > b.size(); });
    for (const QString& name : std::as_const(all)) {
        if (seen.contains(paths()[name])) continue;
        seen.insert(paths()[name]);
        names << name;
    }
    names.sort();
    return names;
}

QStringList LayoutFile::scenesOf(const QString& storyboard) {
    QStringList scenes =
        allNames().filter(QRegularExpression('^' + QRegularExpression::escape(storyboard) + '/'));
    scenes.sort();
    return scenes;
}

bool LayoutFile::isInitial(const QString& scene) {
    QFile file(paths().value(scene));
    if (!file.open(QIODevice::ReadOnly)) return false;
    QXmlStreamReader xml(&file);
    return xml.readNextStartElement() && xml.attributes().value("initial") == u"yes";
}

std::shared_ptr<const LayoutFile> LayoutFile::named(const QString& name) {
    auto& file = known()[name];
    if (file) return file;
    if (!exists(name)) {
        LogError("there is no layout file %1", name);
        return nullptr;
    }
    auto read = std::make_shared<LayoutFile>(name, paths()[name]);
    // Faults are logged at the first reading, but the file is kept and returned all the same. A
    // missing file leaves just a null entry, so it is looked up again the next time.
    for (const QString& fault : read->faults())
        LogError("%1", fault);
    return known()[name] = read;
}

LayoutFile::LayoutFile(const QString& name, const QString& path) : name_(name) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        faults_ << name + ".xml cannot be read: " + file.errorString();
        return;
    }
    LayoutReader(*this).read(file.readAll());
}

// Making

QList<Ref<Object>> LayoutFile::load(Object* owner) const {
    LayoutMaker maker(*this, owner);
    QList<Ref<Object>> objects;
    // Goes over the top level only: if element 0 ends at 3 and element 3 at 4, make is called for
    // 0 and 3.
    for (int index = 0; index < elements_.size(); index = elements_[index].end)
        objects << maker.make(index);
    maker.finish();
    return objects;
}

Ref<UIViewController> LayoutFile::makeController() const {
    if (elements_.isEmpty() || !elements_.first().isController()) {
        LogError("%1.xml describes no controller", name_);
        return nullptr;
    }
    LayoutMaker maker(*this, nullptr);
    const Ref<Object> controller = maker.make(0);
    maker.finish();
    // The cast holds because the first element was found to be a controller above.
    return Ref<UIViewController>(static_cast<UIViewController*>(controller.get()));
}

// The file either describes the controller, or views that it owns.
void LayoutFile::loadOwner(UIViewController& controller) const {
    if (!elements_.isEmpty() && elements_.first().isController()) {
        LayoutMaker maker(*this, &controller);
        // The controller exists already, so element 0 is applied to it instead of being made.
        maker.fill(controller, 0);
        maker.makeView(controller, 0);
        return maker.finish();
    }
    const Ref<Object> first = load(&controller).value(0);
    // Loading may already have given the controller its view; the first object is only the
    // fallback.
    if (controller.isViewLoaded()) return;
    if (auto* view = qobject_cast<UIView*>(first.get())) controller.setView(view);
}

void LayoutFile::loadView(UIViewController& controller, int element) const {
    LayoutMaker maker(*this, nullptr);
    maker.makeView(controller, element);
    maker.finish();
}
