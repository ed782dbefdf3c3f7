#pragma once

#include "platform/core/Signal.h"
#include "platform/core/Tuple.h"
#include "platform/ui/NSIndexPath.h"

class ZQ50TableViewProxy;

// One row of a bound table: which cell shows it, what it shows, and how high it is.
class ZQ50TableViewCellViewModel : public Object {
    Q_OBJECT
    FIELD(QString, reuseIdentifier)
    FIELD(QString, nib) // none for a cell that the table knows already
    FIELD(QVariant, model)
    FIELD(QString, sectionIdentifier) // neighbours with the same one form a section; null equals none
    FIELD(int, nIndexInSection)
    FIELD(bool, sep_visible)
    Q_PROPERTY(double height MEMBER height)
public:
    static constexpr double unknownHeight = -1; // the cell is asked, once

    // The model is a QVariant or whatever fits into one. These rows show their separator.
    template <typename Row = ZQ50TableViewCellViewModel, typename Model = QVariant>
    static Ref<Row> modelWithReuseIdentifier(const QString& identifier, const Model& model,
                                             const QString& nibFile = {}, double height = unknownHeight) {
        const auto row = make<Row>();
        row->reuseIdentifier = identifier;
        row->model = Tuple::of(model).first();
        row->nib = nibFile;
        row->height = height;
        row->sep_visible = true;
        return row;
    }
    // For a cell whose layout file has the name of its identifier.
    template <typename Model = QVariant>
    static Ref<ZQ50TableViewCellViewModel> modelWithNib(const QString& name, const Model& model,
                                                        double height = unknownHeight) {
        return modelWithReuseIdentifier(name, model, name, height);
    }

    bool isStill = false; // a tap on it does nothing
    double height = unknownHeight;
    double likelyHeight = unknownHeight; // until it has been measured
    void setDirty() { height = unknownHeight; }

    ZQ50TableViewProxy* proxy() const; // that last made a cell for the row
    void setProxy(ZQ50TableViewProxy* proxy);
    virtual void setIndexPath(const NSIndexPath&) {} // for subclasses that want to know

    QString description() const;

private:
    QPointer<QObject> proxy_;
};

using CellViewModels = QList<Ref<ZQ50TableViewCellViewModel>>;

// The lists of rows that are set into a property, as a rule into a business's model.
Signal<CellViewModels> cellViewModelsOf(Object* object, const QString& keyPath = "model");
