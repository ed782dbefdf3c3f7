/*
 * Ties a row to the proxy that made its cell, describes it for the log, and reads lists of rows
 * out of a property.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "platform/core/Log.h"

ZQ50TableViewProxy* ZQ50TableViewCellViewModel::proxy() const {
    // The cast holds because setProxy is the only writer. The pointer turns null when the proxy is
    // destroyed.
    return static_cast<ZQ50TableViewProxy*>(proxy_.data());
}

void ZQ50TableViewCellViewModel::setProxy(ZQ50TableViewProxy* proxy) { proxy_ = proxy; }

QString ZQ50TableViewCellViewModel::description() const {
    const QString content = model.canConvert<QString>() ? model.toString() : Log::textOf(model);
    return Log::textOf(static_cast<const QObject*>(this)) + " " + content;
}

Signal<CellViewModels> cellViewModelsOf(Object* object, const QString& keyPath) {
    return valuesOf(object, keyPath)
        .filter([](const QVariant& value) { return !value.isNull(); })
        .map([keyPath](QVariant value) {
            // A value that doesn't fit is logged and goes on as an empty list.
            if (!fitInto(QMetaType::fromType<CellViewModels>(), value))
                LogError("%1 holds no rows but %2", keyPath, value.typeName());
            return value.value<CellViewModels>();
        });
}

#include "moc_ZQ50TableViewCellViewModel.cpp"
