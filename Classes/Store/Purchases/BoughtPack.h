#pragma once

#include <functional>
#include <string>

class Ref;

// Which gift pack was paid for, as "EventPlatformPaymentFinished" says; "" for anything else.
std::string paidPack(Ref *eventObject);

// Shows the goods of a gift pack that was just bought: they are the player's already. `onEnd` as for every reward.
void showBoughtPack(const std::string &productId, std::function<void(Ref *)> onEnd = nullptr);
