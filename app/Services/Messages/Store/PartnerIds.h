#pragma once

#include <QString>

// The public ids of chat partners, by messaging account. A chat row has only its sender's.
namespace PartnerIds {
void remember(const QString& account, const QString& publicId);
QString publicIdOf(const QString& account); // empty when nothing tells it
}
