#pragma once
// Which product of the app store stands for which of our packages, and of what type it is. Reached
// as App::Configuration()->storeConfig; a game changes entries where it registers itself.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct ProductDetails {
  enum class ProductType { Consumable, NonConsumable, Subscription };
  enum class Category { INAPP, SUBS };

  std::string internalId;  // "id_credits1"
  std::string sku;         // what the store calls it
  ProductType productType = ProductType::Consumable;

  bool isCategory(Category category) const;
};

class StoreConfig {
 public:
  static constexpr std::string_view id_golden_ticket_subscription = "id_golden_ticket_subscription";
  static constexpr std::string_view id_silver_ticket_subscription = "id_silver_ticket_subscription";

  StoreConfig();
  static const StoreConfig& Current();  // of the running game

  float MostPopularPackPrice = 19.99f;

  // For tests. An empty product id, one with a "?" or "not currently used" takes the entry off
  // sale.
  void SetProduct(std::string_view internalId, std::string_view sku,
                  ProductDetails::ProductType type);

  // ---- only entries that are on sale, in their order ----
  // Nothing calls this yet.
  const std::vector<ProductDetails>& GetProductDetails() const { return prodDetails_; }
  const ProductDetails* GetProductByInternalId(std::string_view internalId) const;
  const ProductDetails* GetProductBySku(std::string_view sku) const;  // none is logged as an error
  std::optional<std::string> GetSku(std::string_view internalId) const;
  std::optional<std::string> GetId(std::string_view sku) const;
  std::vector<std::string> GetSkus() const;
  std::vector<std::string> GetIds() const;
  std::vector<std::string> GetSkusBy(ProductDetails::Category category) const;

 private:
  std::vector<ProductDetails> entries_, prodDetails_;
};
