#pragma once

// What a person sees of the phone's store and of the payment kits on this machine.
namespace PaymentSheet {
void install();
}
