/*
 * Describes a product for sale and builds it step by step. Builder() starts with an empty product,
 * each setter changes it and returns the same builder, and assigning the builder to a
 * BillingProduct ends the chain.
 */
#pragma once
#include <string>

namespace services {

enum class ProductType { Consumable = 0, NonConsumable = 1, Subscription = 2 };

// Something that is for sale, as the game describes it to a store.
struct BillingProduct {
    std::string Id;    // the store's id of the product
    int ClientId = 0;  // the game's id of the product
    ProductType Type = ProductType::Consumable;
    int Price = 0;
    std::string Name, Description, Code, PurchaseToken;

    // Declares the builder's class on the spot. The builder holds a whole product, so it can be
    // defined only after this struct, and the body of this method only after the builder.
    static class BillingProductBuilder Builder();
};

// BillingProduct::Builder().WithId("keys.1").SetPrice(5)
class BillingProductBuilder {
public:
    BillingProductBuilder& WithId(std::string uniqueId) { return Set(_product.Id, std::move(uniqueId)); }
    BillingProductBuilder& WithClientId(int id) { return Set(_product.ClientId, id); }
    BillingProductBuilder& SetType(ProductType type) { return Set(_product.Type, type); }
    BillingProductBuilder& SetPrice(int price) { return Set(_product.Price, price); }
    BillingProductBuilder& WithName(std::string name) { return Set(_product.Name, std::move(name)); }
    BillingProductBuilder& WithDescription(std::string text) { return Set(_product.Description, std::move(text)); }
    BillingProductBuilder& SetCode(std::string code) { return Set(_product.Code, std::move(code)); }
    // Hands out a copy, so one builder can serve for several products. With `auto` a variable
    // would hold the builder, not the product.
    operator BillingProduct() const { return _product; }

private:
    // Both arguments must have the same T, so a setter has to take exactly its field's type.
    template <class T>
    BillingProductBuilder& Set(T& field, T value) {
        field = std::move(value);
        return *this;
    }
    // Fields that no setter touches keep their defaults, such as Consumable and a price of 0.
    BillingProduct _product;
};
inline BillingProductBuilder BillingProduct::Builder() { return {}; }

}  // namespace services
