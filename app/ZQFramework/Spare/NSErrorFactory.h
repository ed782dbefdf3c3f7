#pragma once

#include "platform/core/Error.h"

inline const QString NSLocalizedRecoverySuggestionErrorKey = "NSLocalizedRecoverySuggestion";
inline const QString NSLocalizedRecoveryOptionsErrorKey = "NSLocalizedRecoveryOptions";

// An error with what the user may be told and, where it helps, how to recover.
inline Error errorWithDomain(const QString& domain, int code, const QString& description,
                             const QString& failureReason = {}, const QString& recoverySuggestion = {},
                             const QStringList& recoveryOptions = {}) {
    Error error{domain, code, description, failureReason, {}};
    if (!recoverySuggestion.isNull()) error.info[NSLocalizedRecoverySuggestionErrorKey] = recoverySuggestion;
    if (!recoveryOptions.isEmpty()) error.info[NSLocalizedRecoveryOptionsErrorKey] = recoveryOptions;
    return error;
}
