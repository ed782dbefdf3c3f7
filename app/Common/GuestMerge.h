#pragma once

// Early versions mixed up the guest's account. What it owns goes to the current user; a failure is ignored.
namespace GuestMerge {
void mergeOldGuest();
}
