/**
 * Facts about the record that the earlier platform's app left on a phone, as "key=value" texts:
 * enough to see why a record could not be read, and nothing of what it says.
 */

const MAX_FACTS = 80;
/**
 * Counts key, equals sign and value together. The longest values the tests below admit just fit:
 * "class=" with 58 characters and "suite1=" with 57 both come to 64, so a wider pattern needs a
 * higher limit here too.
 */
const MAX_FACT_LENGTH = 64;

const REPORTS_WITH_SHAPE: Readonly<Record<string, readonly string[]>> = {
  entry: ['started'],
  read: [
    'user_absent',
    'record_rejected',
    'credential_type_invalid',
    'credential_id_invalid',
    'suite_unavailable',
    'suite_ambiguous',
  ],
  validation: ['invalid_record', 'invalid_credentials', 'invalid_id'],
};

export function acceptsQuorvaneShape(stage: unknown, reason: unknown): boolean {
  if (typeof stage !== 'string' || typeof reason !== 'string') return false;
  // The test for an own key comes first: a stage such as "constructor" would otherwise find an
  // inherited function, and calling `includes` on it would throw.
  return Object.hasOwn(REPORTS_WITH_SHAPE, stage) && !!REPORTS_WITH_SHAPE[stage]?.includes(reason);
}

const KNOWN_KEYS = [
  'user',
  'id',
  'username',
  'api_key',
  'apiKey',
  'resource_uri',
  'auth',
  'token',
  '$archiver',
  '$class',
  '$classes',
  '$classname',
  '$objects',
  '$top',
  '$version',
  'NS.keys',
  'NS.objects',
];

const TELLING_WORD =
  /user|church|session|auth|token|login|logged|account|member|person|profile|credential/i;

/**
 * A listed key passes as it is, so "id" and "$top" need no telling word. Another key needs one
 * somewhere in it, and at most 48 characters without a digit: "lastUserName" passes, "user_123"
 * does not.
 */
export const isSafeQuorvaneKey = (text: string): boolean =>
  KNOWN_KEYS.includes(text) ||
  (/^[A-Za-z_$][A-Za-z_.$-]{0,47}$/.test(text) && TELLING_WORD.test(text));

export const isSafeQuorvaneClass = (text: string): boolean =>
  /^[A-Za-z_][A-Za-z0-9_.]{0,57}$/.test(text);

export const isSafeQuorvaneSuite = (text: string): boolean =>
  text.length <= 57 && /^group(\.[A-Za-z0-9-]{1,40})+$/.test(text) && /quorvane/i.test(text);

const oneOf =
  (...values: string[]) =>
  (text: string): boolean =>
    values.includes(text);

const isFlag = oneOf('true', 'false');
const isCount = (text: string): boolean => /^\d{1,5}$/.test(text);
const isValueType = oneOf(
  'absent',
  'NSDictionary',
  'NSData',
  'NSString',
  'NSArray',
  'NSNumber',
  'NSDate',
  'NSURL',
  'NSNull',
  'other',
);

/**
 * A key with no entry here or from the loops below is refused. The digits of "bytes" are compared
 * as a number too, since ten of them can pass the limit: 2147483648 fails.
 */
const VALUE_TESTS = new Map<string, (text: string) => boolean>([
  ['source', oneOf('none', 'standard', 'suite')],
  [
    'format',
    oneOf('unknown', 'native_dictionary', 'binary_plist', 'xml_plist', 'openstep_plist', 'json'),
  ],
  ['class', isSafeQuorvaneClass],
  ['bytes', (text) => /^\d{1,10}$/.test(text) && Number(text) <= 2_147_483_647],
  ['class_omitted', isCount],
  ['suites_omitted', isCount],
]);
for (const key of ['type', 'username_type', 'api_key_type', 'id_type']) {
  VALUE_TESTS.set(key, isValueType);
}
for (const key of ['archive', 'standard_user', 'id_valid', 'uri_id', 'uri_id_match']) {
  VALUE_TESTS.set(key, isFlag);
}
for (const place of ['standard', 'root', 'suite1', 'suite2', 'suite3']) {
  VALUE_TESTS.set(`${place}_key`, isSafeQuorvaneKey).set(`${place}_key_omitted`, isCount);
}
for (const suite of ['suite1', 'suite2', 'suite3']) {
  VALUE_TESTS.set(suite, isSafeQuorvaneSuite)
    .set(`${suite}_user`, isFlag)
    .set(`${suite}_accessible`, isFlag);
}

function isSafeFact(fact: unknown): fact is string {
  if (typeof fact !== 'string' || fact.length > MAX_FACT_LENGTH || /\s/.test(fact)) return false;
  // A second equals sign fills `more`, and none at all leaves `value` undefined, so "class=a=b"
  // and "class" are both refused.
  const [key = '', value, ...more] = fact.split('=');
  return value !== undefined && more.length === 0 && !!VALUE_TESTS.get(key)?.(value);
}

/** The facts that may travel, each once; nothing when none is left. */
export function scrubQuorvaneShape(shape: unknown): string[] | undefined {
  if (!Array.isArray(shape)) return undefined;
  // The cut comes before the test, so refused entries use up places among the 80 as well, and a
  // longer list costs no more work.
  const facts = [...new Set(shape.slice(0, MAX_FACTS).filter(isSafeFact))];
  return facts.length > 0 ? facts : undefined;
}
