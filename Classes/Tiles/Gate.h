#pragma once

#include <memory>

// Closed as long as anyone holds it. A hold lets go with its last copy, however its owner came to an end.
class Gate {
public:
    using Hold = std::shared_ptr<int>;
    Hold hold() const { return token_; }
    bool isHeld() const { return token_.use_count() > 1; }
    bool isHeldBy(const Hold &hold) const { return token_ == hold; } // false once it was reset
    void reset() { token_ = std::make_shared<int>(); } // who still holds it no longer counts

private:
    Hold token_ = std::make_shared<int>();
};
