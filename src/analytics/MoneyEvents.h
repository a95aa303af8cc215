#pragma once

#include <boost/describe.hpp>
#include <string>

// What is told of money that came in, to those who compare it with what advertisements cost.
namespace analytics {

// One view of an advertisement.
struct AdEventSchema {
  int precisionType = 0;  // how the network knows the revenue; 2 is a guess, which a cap limits
  std::string adType;     // "BANNER"
  std::string monetizationNetwork;
  int mediationNetwork = 0;
  double eventRevenue = 0;
  std::string revenueCurrency;
  std::string ad_status, ad_unit_network_name, ad_unit_name, ad_unit_format, ad_unit_id, ad_unit_precision, ad_imp_id,
      creative_id, placement, mediation, network_placement, imp_level_revenue, af_revenue, af_currency;
};
BOOST_DESCRIBE_STRUCT(AdEventSchema, (),
                      (precisionType, adType, monetizationNetwork, mediationNetwork, eventRevenue, revenueCurrency,
                       ad_status, ad_unit_network_name, ad_unit_name, ad_unit_format, ad_unit_id, ad_unit_precision,
                       ad_imp_id, creative_id, placement, mediation, network_placement, imp_level_revenue, af_revenue,
                       af_currency))

struct ProductDefinition {
  std::string id;
};
BOOST_DESCRIBE_STRUCT(ProductDefinition, (), (id))

struct ProductMetadata {
  std::string isoCurrencyCode, localizedPrice;
};
BOOST_DESCRIBE_STRUCT(ProductMetadata, (), (isoCurrencyCode, localizedPrice))

struct PurchaseProduct {
  ProductDefinition definition;
  ProductMetadata metadata;
  std::string transactionID;
};
BOOST_DESCRIBE_STRUCT(PurchaseProduct, (), (definition, metadata, transactionID))

// One purchase in the store. Its receipt stays with the shop.
struct PurchaseEventSchema {
  PurchaseProduct product;
};
BOOST_DESCRIBE_STRUCT(PurchaseEventSchema, (), (product))

}  // namespace analytics
