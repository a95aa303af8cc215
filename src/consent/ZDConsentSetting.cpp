/*
 * Loads the company's consent settings on first use, keeps them in the World, and checks at that
 * time that no field is empty.
 */
#include "consent/ZDConsentSetting.h"

#include <boost/mp11/algorithm.hpp>

#include "engine/data/Resources.h"
#include "engine/device/Device.h"
#include "foundation/Assertion.h"
#include "foundation/Host.h"

static bool DidFillEverything(const ZDConsentSetting& setting) {
  bool isFull = true;
  // Visits the fields listed in BOOST_DESCRIBE_STRUCT; a new field escapes the check until it is
  // added there.
  boost::mp11::mp_for_each<boost::describe::describe_members<ZDConsentSetting, boost::describe::mod_public>>(
      [&](auto member) { isFull = isFull && !(setting.*member.pointer).empty(); });
  return isFull;
}

const ZDConsentSetting& ZDConsentSetting::Current() {
  engine::Asset<ZDConsentSetting>& asset = World::Current().Own<engine::Asset<ZDConsentSetting>>();
  if (asset) return *asset;
  const std::string& company = engine::Device::Current().facts.company;
  asset = engine::Resources::Load<ZDConsentSetting>(company);
  // An empty setting takes the place of a missing asset, so callers get a reference all the same
  // and loading is not tried again.
  if (!asset) asset = {company, std::make_shared<ZDConsentSetting>()};
  Assertion::Check(DidFillEverything(*asset), "ZDConsent : Fill everything!");
  return *asset;
}
